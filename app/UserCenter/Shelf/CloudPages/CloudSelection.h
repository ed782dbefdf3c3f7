/*
 * Keeps the ticked books as a list of ids, and derives the titles and the select-all state from
 * it.
 */
#pragma once

#include "app/UserCenter/Shelf/Cloud/ZQCloudBooksManager.h"

// The books that the user has ticked, and what the navigation bar says of them.
struct CloudSelection {
    QStringList bookIds;

    bool contains(const ZQCloudBook& book) const { return bookIds.contains(book.mediaId); }
    // removeOne() returns false when the id was not ticked, and just then it is added.
    void toggle(const ZQCloudBook& book) {
        if (!bookIds.removeOne(book.mediaId)) bookIds << book.mediaId;
    }
    // Compares counts alone, so the ticked ids must come from this same list. An empty list never
    // counts as fully ticked.
    bool isAllOf(const ZQCloudBooks& books) const {
        return !books.isEmpty() && bookIds.size() == books.size();
    }
    void toggleAll(const ZQCloudBooks& books) {
        // Must be asked before the ids are cleared.
        const bool wasAll = isAllOf(books);
        bookIds.clear();
        if (wasAll) return;
        for (const auto& book : books)
            bookIds << book->mediaId;
    }

    QString title() const { return bookIds.isEmpty() ? "整理" : QString("已选择%1本").arg(bookIds.size()); }
    QString buttonTitle(const ZQCloudBooks& books) const { return isAllOf(books) ? "取消全选" : "全选"; }
};
