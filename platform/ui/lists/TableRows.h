#pragma once

#include "platform/ui/NSIndexPath.h"
#include "platform/ui/lists/LengthTree.h"

// Where the sections of a table lie with their headers, rows and footers. A header goes by row -1, a footer
// by the number of rows. Positions count from the first header.
class TableRows {
public:
    void clear();
    void addHeader(double height);
    void addRow(double height, bool isMeasured);
    void addFooter(double height);
    void finish(); // after the last footer

    int sectionCount() const { return int(headers.size()); }
    int rowCount(int section) const;
    QList<int> rowCounts() const;
    bool contains(const NSIndexPath& path) const;
    NSIndexPath footerOf(int section) const { return {section, rowCount(section)}; }
    bool isRow(const NSIndexPath& path) const { return path.row >= 0 && path.row < rowCount(path.section); }

    double start(const NSIndexPath& path) const { return lengths.start(entryOf(path)); }
    double height(const NSIndexPath& path) const { return lengths.length(entryOf(path)); }
    double end(const NSIndexPath& path) const { return start(path) + height(path); }
    double total() const { return lengths.total(); }
    NSIndexPath at(double distance) const;            // nothing only when there are no sections
    NSIndexPath after(const NSIndexPath& path) const; // the next in order, or nothing

    // Rows have an estimated height until they have come into sight.
    bool isMeasured(const NSIndexPath& path) const { return measured[entryOf(path)]; }
    bool areAllMeasured() const { return unmeasured == 0; }
    double measure(const NSIndexPath& path, double height); // answers by how much it has grown

private:
    int entryOf(const NSIndexPath& path) const { return headers[path.section] + 1 + path.row; }
    void add(double height, bool isMeasured);

    std::vector<int> headers; // their places among all entries
    std::vector<double> heights;
    std::vector<bool> measured;
    int unmeasured = 0;
    LengthTree lengths;
};
