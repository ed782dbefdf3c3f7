#pragma once

#include "app/ZQ50API/Search/SearchRecords.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCellViewModel.h"

// The rows of all lists of results.
namespace SearchRows {
using Row = Ref<ZQ50TableViewCellViewModel>;

inline constexpr double bookHeight = 146;
inline constexpr int preview = 3; // rows of a section before the one that leads to more
inline const QString ownSection = "我的";
inline const QString storeSection = "书城";

template <typename Model>
Row row(const QString& cell, const Model& model, double height, const QString& section) {
    const Row made = ZQ50TableViewCellViewModel::modelWithNib(cell, model, height);
    made->sectionIdentifier = section;
    return made;
}

template <typename Model>
CellViewModels rows(const QString& cell, const QList<Model>& models, double height, const QString& section) {
    CellViewModels made;
    for (const Model& model : models)
        made << row(cell, model, height, section);
    return made;
}

template <typename Record>
CellViewModels books(const QList<Ref<Record>>& records, const QString& section, double height = bookHeight) {
    return rows("SearchBookCell", records, height, section);
}

// The last row of a section: "更多" and its title.
template <typename Record>
Row more(const QString& section) {
    const auto record = make<Record>();
    record->moreRelate = "更多" + section;
    return row("MoreRelateCell", record, 40, section);
}

CellViewModels articles(const QList<Ref<SearchDigestList>>& records, const QString& section, double height);

// Those on the shelf, and then those that are only on the cloud shelf.
CellViewModels ownBooks(const QString& keyword, double height = bookHeight);
CellViewModels firstOwnBooks(const QString& keyword, double height = bookHeight); // with the row for more

// The server doesn't always say so.
void markAsPaper(const QList<Ref<SearchMediaPaperList>>& records);

// Of the last row of a published list, which the next page continues.
QString lastSection(const QVariant& published, const QString& otherwise);
}
