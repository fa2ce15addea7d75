#include "engine/draw/Heap.h"

#include <cstdlib>
#include <malloc.h>
#include <memory>
#include <sys/mman.h>
#include <unistd.h>
#include <vector>

namespace {

constexpr size_t kLargePage = 2 << 20;
constexpr size_t kRoom = 192 << 20;  // for as far as the heap is likely to grow

bool inOnePiece = false;  // not with the allocators of other systems and of sanitizers

void AdviseWithin(void* block, size_t size, int advice) {
  if (std::align(kLargePage, kLargePage, block, size))
    madvise(block, size / kLargePage * kLargePage, advice);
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
  AdviseWithin(room, kRoom, MADV_HUGEPAGE);
  std::free(room);
}

// Whole large pages, as a rule. Without its small ones a large page is in pieces, and whenever the
// system has gone through its memory, the next frame pays for each.
void Heap::ReturnFreed() {
  if (!inOnePiece) return;
  void* const end = std::malloc(kRoom);
  AdviseWithin(end, kRoom, MADV_DONTNEED);
  std::vector<void*> gaps;
  for (size_t size = 8 * kLargePage; size >= kLargePage; size -= size / 16) {
    void* gap = std::malloc(size);
    for (; gap && gap < end; gap = std::malloc(size)) {
      AdviseWithin(gap, size, MADV_DONTNEED);
      gaps.push_back(gap);
    }
    std::free(gap);  // no gap, but new memory
  }
  constexpr size_t kMostInSmallPages = 16 << 20;
  const struct mallinfo2 left = mallinfo2();
  if (left.fordblks - left.keepcost > kMostInSmallPages) malloc_trim(0);
  if (left.keepcost > kLargePage) {  // more of the end, which other threads may have used
    gaps.push_back(std::malloc(left.keepcost - kLargePage / 2));
    AdviseWithin(gaps.back(), left.keepcost - kLargePage / 2, MADV_DONTNEED);
  }

  for (void* gap : gaps) std::free(gap);
  std::free(end);
}
