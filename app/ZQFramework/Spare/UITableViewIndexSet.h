/*
 * Turns row numbers into index paths of section 0 and deletes or inserts those rows in a table
 * with one animation.
 */
#pragma once

#include "platform/ui/UITableView.h"

// Rows of the first section, by their numbers.
inline QList<NSIndexPath> indexPathsFromIndexSet(QList<int> rows) {
    // The list is the function's own copy, so the caller's order stays. Rows 3, 1 become paths
    // 0-1, 0-3; duplicates are kept.
    std::sort(rows.begin(), rows.end());
    QList<NSIndexPath> paths;
    for (const int row : rows)
        paths.append({0, row});
    return paths;
}

inline void deleteRowsAtIndexSet(UITableView* table, const QList<int>& rows,
                                 UITableView::RowAnimation animation) {
    table->deleteRows(indexPathsFromIndexSet(rows), animation);
}
inline void insertRowsAtIndexSet(UITableView* table, const QList<int>& rows,
                                 UITableView::RowAnimation animation) {
    table->insertRows(indexPathsFromIndexSet(rows), animation);
}
