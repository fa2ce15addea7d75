#include "engine/draw/Heap.h"

#include <array>
#include <cstdlib>
#include <link.h>
#include <malloc.h>
#include <memory>
#include <span>
#include <sys/mman.h>
#include <unistd.h>
#include <vector>

namespace {

constexpr size_t kPage = 4 << 10, kLargePage = 2 << 20;
constexpr size_t kRoom = 192 << 20;  // for as far as the heap is likely to grow

bool inOnePiece = false;  // not with the allocators of other systems and of sanitizers

void AdviseWithin(void* block, size_t size, size_t page, int advice) {
  if (std::align(page, page, block, size)) madvise(block, size / page * page, advice);
}

// A driver takes some megabytes in each frame, in blocks of 64 KB. Taken here for a moment, they
// are backed by memory again before the next frame wants them.
void PrepareForAFrame() {
  std::array<std::unique_ptr<char[]>, 64> blocks;
  for (auto& block : blocks) block = std::make_unique<char[]>(64 << 10);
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
  AdviseWithin(room, kRoom, kLargePage, MADV_HUGEPAGE);
  std::free(room);
}

// Whole large pages only. Without its small ones a large page is in pieces, and whenever the system
// has gone through its memory, the next frame pays for each.
void Heap::ReturnFreed() {
  if (!inOnePiece) return;
  void* const end = std::malloc(kRoom);
  AdviseWithin(end, kRoom, kLargePage, MADV_DONTNEED);
  std::vector<void*> gaps;
  for (size_t size = 8 * kLargePage; size >= kLargePage; size -= size / 16) {
    void* gap = std::malloc(size);
    for (; gap && gap < end; gap = std::malloc(size)) {
      AdviseWithin(gap, size, kLargePage, MADV_DONTNEED);
      gaps.push_back(gap);
    }
    std::free(gap);  // no gap, but new memory
  }
  for (void* gap : gaps) std::free(gap);
  std::free(end);
  PrepareForAFrame();
}

void Heap::ForgetLibraries() {
  const auto forget = [](dl_phdr_info* object, size_t, void*) {
    if (!*object->dlpi_name) return 0;  // the program itself: a debugger has written to its code
    for (const ElfW(Phdr) & part : std::span(object->dlpi_phdr, object->dlpi_phnum)) {
      if (part.p_type != PT_LOAD || part.p_flags & PF_W) continue;
      AdviseWithin(reinterpret_cast<void*>(object->dlpi_addr + part.p_vaddr), part.p_memsz, kPage,
                   MADV_DONTNEED);
    }
    return 0;
  };
  dl_iterate_phdr(forget, nullptr);
}
