/*
 * Keeps the ticked books as a list of ids and derives the bar's texts from it. The full list is
 * not stored here, so callers pass it in wherever "all" matters.
 */
#pragma once

#include <QStringList>

// The books that the user has ticked, and what the navigation bar says of them.
struct BookSelection {
    QStringList bookIds;

    bool contains(const QString& bookId) const { return bookIds.contains(bookId); }
    void toggle(const QString& bookId) {
        if (!bookIds.removeOne(bookId)) bookIds << bookId;
    }
    void keepOnly(const QStringList& known) {
        bookIds.removeIf([&](const QString& id) { return !known.contains(id); });
    }
    // Compares counts alone, so it relies on the ticked ids being distinct and taken from the
    // given list. An empty list never counts as fully ticked.
    bool isAllOf(const QStringList& all) const { return !all.isEmpty() && bookIds.size() == all.size(); }
    void toggleAll(const QStringList& all) { bookIds = isAllOf(all) ? QStringList() : all; }

    QString title() const { return bookIds.isEmpty() ? "整理" : QString("已选择%1本").arg(bookIds.size()); }
    QString buttonTitle(const QStringList& all) const { return isAllOf(all) ? "取消全选" : "全选"; }
};
