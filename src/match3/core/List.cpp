#include "match3/core/List.h"

#include <algorithm>
#include <array>
#include <bit>
#include <new>
#include <utility>

namespace match3 {

namespace {

struct Block {
    Block* next;
};
// Spare blocks by size, each of a power of two.
constexpr size_t SmallestSize = 16;
std::array<Block*, 24> spareBlocks;

#ifdef __SANITIZE_ADDRESS__  // which finds no misuse of a block that another one has already taken
constexpr size_t LargestSize = 0;
#else
constexpr size_t LargestSize = SmallestSize << (spareBlocks.size() - 1);
#endif

Block*& SpareBlock(size_t size) { return spareBlocks[static_cast<size_t>(std::bit_width(size / SmallestSize)) - 1]; }
size_t BlockSize(size_t size) { return std::bit_ceil(std::max(size, SmallestSize)); }

}  // namespace

void* TakeSpareMemory(size_t size) {
    size = BlockSize(size);
    if (size > LargestSize || !SpareBlock(size)) return ::operator new(size);
    return std::exchange(SpareBlock(size), SpareBlock(size)->next);
}

void GiveBackMemory(void* block, size_t size) noexcept {
    size = BlockSize(size);
    if (size > LargestSize) return ::operator delete(block);
    SpareBlock(size) = new (block) Block{SpareBlock(size)};
}

}  // namespace match3
