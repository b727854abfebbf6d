/*
 * Sorts cells by a mixed procedure: SortInRings measures each cell once, Sort splits long ranges
 * around a median, turns to HeapSort when splitting goes too deep, and finishes short ranges with
 * InsertionSort. Changing a threshold, a pivot or a swap can change the resulting order, not just
 * the speed.
 */
#include "match3/mechs/combo/RingOrder.h"

#include <utility>

#include "match3/core/BoardCell.h"
#include "match3/core/M3Math.h"

namespace match3 {

namespace {

struct RingCell {
    BoardCell* cell;
    float distance;
    int angle;
};

constexpr int SHORT_RANGE_SIZE = 16;

// Distances 2.83, 3.16 and 3.61 show the gap in the order: the first two go by angle, and so do
// the last two, but the first precedes the third by distance.
bool Precedes(const RingCell& a, const RingCell& b) {
    const float difference = a.distance - b.distance;
    if (difference < -0.5f || difference > 0.5f) return difference < 0;
    return a.angle < b.angle;
}

void PutInOrder(RingCell& first, RingCell& second) {
    if (Precedes(second, first)) std::swap(first, second);
}

// Ranges are [first, last], both included. No walk may trust that a comparison stops it.

void InsertionSort(RingCell* first, RingCell* last) {
    for (RingCell* next = first + 1; next <= last; ++next) {
        const RingCell moved = *next;
        RingCell* place = next;
        for (; place > first && Precedes(moved, place[-1]); --place) *place = place[-1];
        *place = moved;
    }
}

// Keeps the item that comes last in order at the root: the later of the two children moves up
// until neither comes after the sinking item.
void SinkInHeap(RingCell* items, int position, int size) {
    for (int child = 2 * position + 1; child < size; child = 2 * position + 1) {
        if (child + 1 < size && Precedes(items[child], items[child + 1])) ++child;
        if (!Precedes(items[position], items[child])) return;
        std::swap(items[position], items[child]);
        position = child;
    }
}

void HeapSort(RingCell* first, RingCell* last) {
    int size = static_cast<int>(last - first) + 1;
    // Starts at the last item that has a child: with 10 items that is position 4, whose child is
    // 9.
    for (int position = size / 2 - 1; position >= 0; --position) SinkInHeap(first, position, size);
    while (--size > 0) {
        std::swap(first[0], first[size]);
        SinkInHeap(first, 0, size);
    }
}

// Splits the range around the median of its first, middle and last item, and returns the median's place.
RingCell* Partition(RingCell* first, RingCell* last) {
    RingCell* middle = first + (last - first) / 2;
    PutInOrder(*first, *middle);
    PutInOrder(*first, *last);
    PutInOrder(*middle, *last);
    // The pivot waits next to the end, so the walks cover only what lies between first and pivot;
    // the last item has already been compared with the median.
    RingCell* pivot = last - 1;
    std::swap(*middle, *pivot);
    RingCell *left = first, *right = pivot;
    while (true) {
        do ++left;
        while (left < pivot && Precedes(*left, *pivot));
        do --right;
        while (right > first && Precedes(*pivot, *right));
        if (left >= right) break;
        std::swap(*left, *right);
    }
    // Here left stands on the first item that belongs after the pivot, or on the pivot itself, so
    // this swap puts the median in its place.
    std::swap(*left, *pivot);
    return left;
}

void Sort(RingCell* first, RingCell* last, int depthLimit) {
    // 17 items or more are split; 16 or fewer go straight to InsertionSort.
    while (last - first >= SHORT_RANGE_SIZE) {
        if (depthLimit-- == 0) return HeapSort(first, last);
        RingCell* median = Partition(first, last);
        // Only the right part recurses; the loop goes on with the left part under the same reduced
        // limit.
        Sort(median + 1, last, depthLimit);
        last = median - 1;
    }
    InsertionSort(first, last);
}

// Rounds down: 81 gives 6, so SortInRings allows 12 splits in depth.
int Log2(size_t value) {
    int result = 0;
    while (value >>= 1) ++result;
    return result;
}

}  // namespace

void SortInRings(CellList& cells, const BoardCell* center) {
    List<RingCell> ring;
    for (BoardCell* cell : cells) {
        const GridVector offset = cell->Pos() - center->Pos();
        const float angle = M3Math::Atan2(static_cast<float>(offset.deltaRow), static_cast<float>(offset.deltaCol));
        // Angles are cut to whole thousandths, so 0.7854 is kept as 785.
        ring.push_back({cell, offset.EuclideanMagnitude(), static_cast<int>(1000 * angle)});
    }
    // An empty list has no front or back to point to.
    if (ring.empty()) return;
    Sort(&ring.front(), &ring.back(), 2 * Log2(ring.size()));
    for (size_t i = 0; i < ring.size(); ++i) cells[i] = ring[i].cell;
}

}  // namespace match3
