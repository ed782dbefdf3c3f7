#pragma once

#include <vector>

// Lengths in a row, such as the heights of a list's rows: where each starts, and which one lies at a
// distance. Changing one is as quick as asking (a binary indexed tree).
class LengthTree {
public:
    void assign(std::vector<double> lengths);

    int count() const { return int(lengths.size()); }
    double length(int index) const { return lengths[index]; }
    void setLength(int index, double length);
    double start(int index) const; // the count itself is allowed: the end of all
    double total() const { return start(count()); }
    int indexAt(double distance) const; // the nearest where there is none; -1 when there are no lengths

private:
    std::vector<double> lengths;
    std::vector<double> sums; // entry i: of the (i & -i) lengths before i
};
