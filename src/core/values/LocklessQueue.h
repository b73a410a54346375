#pragma once
#include <atomic>
#include <cstdint>
#include <utility>
#include <vector>

// A queue of fixed length that any number of threads fill and one empties, without locks. Items come out in the order
// in which their places were taken.
template <class T> class LocklessQueue {
public:
    // Holds one item less than its size.
    explicit LocklessQueue(uint32_t size) : _bfr(size > 1 ? size - 1 : 0) {}

    // False when the queue is full.
    bool PEnqueue(T item)
    {
        if (_bfr.empty()) return false;
        uint64_t place = _writeIdx;
        for (;;) {
            Slot& slot = _bfr[index(place)];
            uint64_t turn = slot.turn.load(std::memory_order_acquire), ours = round(place) * 2;
            if (turn < ours) return false; // the item of the round before is still there
            if (turn > ours) {
                place = _writeIdx; // another producer was faster
            } else if (_writeIdx.compare_exchange_weak(place, place + 1)) {
                slot.item = std::move(item);
                slot.turn.store(ours + 1, std::memory_order_release);
                return true;
            }
        }
    }

    // The oldest item, or the empty value when there is none.
    T CDequeue()
    {
        if (_bfr.empty()) return {};
        Slot& slot = _bfr[index(_readIdx)];
        uint64_t filled = round(_readIdx) * 2 + 1;
        if (slot.turn.load(std::memory_order_acquire) != filled) return {};
        T item = std::exchange(slot.item, T());
        slot.turn.store(filled + 1, std::memory_order_release);
        ++_readIdx;
        return item;
    }

private:
    // Each round a slot is first free (an even turn), then filled (an odd one). Places count on for ever, so a producer
    // that was delayed for a whole round notices and takes another one.
    struct Slot {
        T item{};
        std::atomic<uint64_t> turn = 0;
    };
    std::size_t index(uint64_t place) const { return std::size_t(place % _bfr.size()); }
    uint64_t round(uint64_t place) const { return place / _bfr.size(); }

    std::vector<Slot> _bfr;
    uint64_t _readIdx = 0;
    std::atomic<uint64_t> _writeIdx = 0;
};
