#pragma once
#include <cstddef>
#include <vector>

namespace match3 {

// Memory that comes and goes in the course of a round. A block that was given back serves the next one of its size, so
// that a round allocates nothing once another one has been played. One thread only, like the model.
void* TakeSpareMemory(size_t size);
void GiveBackMemory(void* block, size_t size) noexcept;

// The allocator of standard containers that live on it.
template <class T>
struct SpareMemory {
    using value_type = T;
    SpareMemory() = default;
    template <class U>
    SpareMemory(const SpareMemory<U>&) {}
    // NOLINTBEGIN(bugprone-sizeof-expression): the items may be pointers
    T* allocate(size_t count) { return static_cast<T*>(TakeSpareMemory(count * sizeof(T))); }
    void deallocate(T* block, size_t count) noexcept { GiveBackMemory(block, count * sizeof(T)); }
    // NOLINTEND(bugprone-sizeof-expression)
    bool operator==(const SpareMemory&) const { return true; }
};

template <class T>
using List = std::vector<T, SpareMemory<T>>;

// The base of objects that live on it and are made by `new`.
struct InSpareMemory {
    static void* operator new(size_t size) { return TakeSpareMemory(size); }
    static void operator delete(void* block, size_t size) noexcept { GiveBackMemory(block, size); }
};

}  // namespace match3
