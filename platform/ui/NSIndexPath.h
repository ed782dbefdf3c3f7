#pragma once

#include <QHashFunctions>
#include <QList>
#include <QMetaType>

#include <compare>

// A row of a table or an item of a collection. One that was made without numbers stands for none.
struct NSIndexPath {
    NSIndexPath() = default;
    NSIndexPath(int section, int row) : section(section), row(row) {}

    int section = -1;
    int row = -1;

    int item() const { return row; }
    bool isValid() const { return section >= 0 && row >= 0; }
    explicit operator bool() const { return isValid(); }

    friend auto operator<=>(const NSIndexPath&, const NSIndexPath&) = default;
    friend size_t qHash(const NSIndexPath& path, size_t seed = 0) {
        return qHashMulti(seed, path.section, path.row);
    }
};

using NSIndexPaths = QList<NSIndexPath>;

Q_DECLARE_METATYPE(NSIndexPath)
