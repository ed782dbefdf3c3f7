/*
 * Finds starts and places in logarithmic time through partial sums, which must follow each change
 * of a length. Lengths count from 0, sums from 1.
 */
#include "platform/ui/lists/LengthTree.h"

#include <algorithm>
#include <bit>

void LengthTree::assign(std::vector<double> newLengths) {
    lengths = std::move(newLengths);
    const size_t size = lengths.size() + 1;
    sums.assign(size, 0);
    for (size_t entry = 1; entry < size; ++entry) {
        sums[entry] += lengths[entry - 1];
        // Each sum is complete once reached and is passed on to the next wider one: 3 into 4, 4
        // into 8.
        const size_t wider = entry + (entry & -entry);
        if (wider < size) sums[wider] += sums[entry];
    }
}

void LengthTree::setLength(int index, double length) {
    const double change = length - lengths[index];
    lengths[index] = length;
    for (size_t entry = index + 1; entry < sums.size(); entry += entry & -entry)
        sums[entry] += change;
}

double LengthTree::start(int index) const {
    double sum = 0;
    for (size_t entry = index; entry > 0; entry &= entry - 1)
        sum += sums[entry];
    return sum;
}

int LengthTree::indexAt(double distance) const {
    size_t index = 0;
    // Steps over lengths that end at or before the distance: with 10, 20, 30, a distance of 10
    // gives index 1.
    for (size_t step = std::bit_floor(sums.size()); step > 0; step /= 2) {
        if (index + step >= sums.size() || sums[index + step] > distance) continue;
        index += step;
        distance -= sums[index];
    }
    return std::min(int(index), count() - 1);
}
