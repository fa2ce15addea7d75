"""Screenshots side by side, each with a line below it."""

import base64
import html
import subprocess


def save(file, pictures, columns, width, ground="#12263f", height_of_width=16 / 9):
    """`pictures` are pairs of a caption and a PNG file."""
    gap, height, line = width // 24, int(width * height_of_width), min(width // 7, 43)
    cells = []
    for at, (caption, png) in enumerate(pictures):
        x, y = gap + at % columns * (width + gap), gap + at // columns * (height + line + gap)
        size = min(line * 0.55, 1.7 * width / len(caption))
        data = base64.b64encode(png.read_bytes()).decode()
        cells.append(
            f'<image x="{x}" y="{y}" width="{width}" height="{height}" href="data:image/png;base64,{data}"/>'
            f'<text x="{x + width / 2}" y="{y + height + line * 0.7}" font-size="{size}">{html.escape(caption)}</text>')
    rows = -(-len(pictures) // columns)
    drawing = (f'<svg xmlns="http://www.w3.org/2000/svg" width="{gap + columns * (width + gap)}" '
               f'height="{gap + rows * (height + line + gap)}" fill="#fff" text-anchor="middle" '
               f'font-family="Quicksand" font-weight="bold">{"".join(cells)}</svg>')
    subprocess.run(["rsvg-convert", "--unlimited", "--background-color", ground, "--output", file],
                   input=drawing, text=True, check=True)


def save_all(folder, pictures, columns=7, rows=3, width=264, **look):
    """As many sheets as they need: sheet-1.png and so on."""
    for first in range(0, len(pictures), columns * rows):
        save(folder / f"sheet-{first // (columns * rows) + 1}.png",
             pictures[first:first + columns * rows], columns, width, **look)
