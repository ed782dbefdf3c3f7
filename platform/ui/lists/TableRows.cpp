/*
 * Keeps the headers, rows and footers of a table in one flat run of entries and converts between
 * paths, entries and distances. Heights are gathered entry by entry, section after section;
 * finish() then hands them to the length tree, which the lookups read. A new build has to start
 * with clear().
 */
#include "platform/ui/lists/TableRows.h"

#include <algorithm>

void TableRows::clear() { *this = {}; }

void TableRows::add(double height, bool isMeasured) {
    heights.push_back(std::max(0.0, height));
    measured.push_back(isMeasured);
    unmeasured += !isMeasured;
}

void TableRows::addHeader(double height) {
    headers.push_back(int(heights.size()));
    add(height, true);
}

void TableRows::addRow(double height, bool isMeasured) { add(height, isMeasured); }
void TableRows::addFooter(double height) { add(height, true); }
void TableRows::finish() { lengths.assign(std::move(heights)); }

int TableRows::rowCount(int section) const {
    if (section < 0 || section >= sectionCount()) return 0;
    // Header and footer make the 2: with headers {0, 4} and 7 entries, the sections have 4 - 0 - 2
    // = 2 rows and 7 - 4 - 2 = 1.
    const int end = section + 1 < sectionCount() ? headers[section + 1] : lengths.count();
    return end - headers[section] - 2;
}

QList<int> TableRows::rowCounts() const {
    QList<int> counts;
    for (int section = 0; section < sectionCount(); ++section)
        counts.append(rowCount(section));
    return counts;
}

bool TableRows::contains(const NSIndexPath& path) const {
    return path.section >= 0 && path.section < sectionCount() && isRow(path);
}

NSIndexPath TableRows::at(double distance) const {
    const int entry = lengths.indexAt(distance);
    if (entry < 0) return {};
    // The last header at or before the entry: with headers {0, 4}, entry 5 is section 1, row 5 - 4
    // - 1 = 0.
    const int section = int(std::upper_bound(headers.begin(), headers.end(), entry) - headers.begin()) - 1;
    return {section, entry - headers[section] - 1};
}

NSIndexPath TableRows::after(const NSIndexPath& path) const {
    // From the header this leads to row 0, which in an empty section is the footer.
    if (path.row < rowCount(path.section)) return {path.section, path.row + 1};
    return path.section + 1 < sectionCount() ? NSIndexPath(path.section + 1, -1) : NSIndexPath();
}

double TableRows::measure(const NSIndexPath& path, double height) {
    const int entry = entryOf(path);
    const double before = lengths.length(entry);
    if (!measured[entry]) --unmeasured;
    measured[entry] = true;
    lengths.setLength(entry, std::max(0.0, height));
    return lengths.length(entry) - before;
}
