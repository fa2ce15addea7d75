"""Many games at a time, each with a process of its own that plays it: one alone would be busy with
what all of them say."""

import concurrent.futures
import contextlib
import multiprocessing
import os
import signal
import sys
import tempfile

MEMORY = "/dev/shm"  # no copy of a game has to wait for a disk


@contextlib.contextmanager
def workers(count):
    """Whoever is stopped takes his games and servers along."""
    signal.signal(signal.SIGTERM, lambda *_: sys.exit(130))
    folder = tempfile.TemporaryDirectory(
        prefix="games-", dir=MEMORY if os.access(MEMORY, os.W_OK) else None, ignore_cleanup_errors=True)
    with folder as tempfile.tempdir, concurrent.futures.ProcessPoolExecutor(
            count, multiprocessing.get_context("fork"), initializer=os.setpgrp) as jobs:
        try:
            yield jobs
        except BaseException:
            for worker in multiprocessing.active_children():
                with contextlib.suppress(ProcessLookupError):
                    os.killpg(worker.pid, signal.SIGKILL)
            raise
