#include "engine/draw/Heap.h"

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>
#include <fcntl.h>
#include <link.h>
#include <malloc.h>
#include <memory>
#include <span>
#include <sys/mman.h>
#include <unistd.h>
#include <vector>

namespace {

constexpr size_t kLargePage = 2 << 20;
constexpr size_t kRoom = 192 << 20;  // for as far as the heap is likely to grow

bool inOnePiece = false;  // not with the allocators of other systems and of sanitizers

// For the whole large pages in it.
void Advise(void* block, size_t size, int advice) {
  if (std::align(kLargePage, kLargePage, block, size))
    madvise(block, size / kLargePage * kLargePage, advice);
}

// A driver takes some megabytes in each frame, in blocks of 64 KB, and the next scene or letters
// take more. Taken here for a moment, they are backed by memory again before a frame wants them.
void PrepareForFrames() {
  std::array<std::unique_ptr<char[]>, 256> blocks;
  for (auto& block : blocks) block = std::make_unique<char[]>(64 << 10);
}

// The pages that are as in the file they come from. Where a debugger has set a breakpoint or the
// loader has filled in an address, the file would bring back what must no longer run.
void ForgetUnchanged(uintptr_t begin, size_t size, int states) {
  constexpr uint64_t kInMemory = 3ull << 62, kFromFile = 1ull << 61;
  const size_t page = getpagesize();
  const size_t first = (begin + page - 1) / page, end = (begin + size) / page;
  if (first >= end) return;
  std::vector<uint64_t> pages(end - first);
  const size_t bytes = pages.size() * sizeof(uint64_t);
  if (pread(states, pages.data(), bytes, first * sizeof(uint64_t)) != ssize_t(bytes)) return;
  const auto changed = [](uint64_t state) { return state & kInMemory && !(state & kFromFile); };
  for (auto from = pages.begin(); from != pages.end();) {
    const auto to = std::find_if(from, pages.end(), changed);
    madvise(reinterpret_cast<void*>((first + (from - pages.begin())) * page), (to - from) * page,
            MADV_DONTNEED);
    from = std::find_if_not(to, pages.end(), changed);
  }
}

}  // namespace

void Heap::Open() {
  // All threads share one heap, which never shrinks by itself.
  mallopt(M_ARENA_MAX, 1);
  mallopt(M_TRIM_THRESHOLD, -1);
  mallopt(M_MMAP_MAX, 0);
  // In large pages the first use costs next to nothing. What is not used costs nothing anyway.
  void* const room = std::malloc(kRoom);
  inOnePiece = room < sbrk(0);
  Advise(room, kRoom, MADV_HUGEPAGE);
  std::free(room);
}

// Whole large pages only. Without its small ones a large page is in pieces, and whenever the system
// has gone through its memory, the next frame pays for each.
void Heap::ReturnFreed() {
  if (!inOnePiece) return;
  void* const end = std::malloc(kRoom);
  Advise(end, kRoom, MADV_DONTNEED);
  std::vector<void*> gaps;
  for (size_t size = 8 * kLargePage; size >= kLargePage; size -= size / 16) {
    void* gap = std::malloc(size);
    for (; gap && gap < end; gap = std::malloc(size)) {
      Advise(gap, size, MADV_DONTNEED);
      gaps.push_back(gap);
    }
    std::free(gap);  // no gap, but new memory
  }
  for (void* gap : gaps) std::free(gap);
  std::free(end);
  PrepareForFrames();
}

void Heap::ForgetLibraries() {
  int states = open("/proc/self/pagemap", O_RDONLY | O_CLOEXEC);
  if (states < 0) return;
  const auto forget = [](dl_phdr_info* object, size_t, void* file) {
    for (const ElfW(Phdr) & part : std::span(object->dlpi_phdr, object->dlpi_phnum)) {
      if (part.p_type == PT_LOAD && !(part.p_flags & PF_W))
        ForgetUnchanged(object->dlpi_addr + part.p_vaddr, part.p_memsz, *static_cast<int*>(file));
    }
    return 0;
  };
  dl_iterate_phdr(forget, &states);
  close(states);
}
