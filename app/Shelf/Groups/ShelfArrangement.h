#pragma once

#include "app/ZQFramework/Store/BookShelf.h"

// One place on the shelf: a group with its books, or a book that lies in none.
struct ShelfItem {
    Ref<ZQEBookGroup> group;   // null for a single book
    QList<Ref<ZQEBook>> books; // the one used last first

    qint64 id() const { return group ? -group->_id : books.first()->_id; } // no other item has it
    QStringList bookIds() const;
    QString name() const { return group ? group->name : books.first()->name; }
    double lastUse() const { return group ? group->lastOperaTime : books.first()->operationTime; }
};
using ShelfItems = QList<ShelfItem>;

// How the user has arranged the shelf. The server is told of every change.
namespace ShelfArrangement {
enum Order { ByTime, ByName };

ShelfItems items(); // in the order that the user has chosen
ShelfItems booksOfGroup(qint64 groupId);

Ref<ZQEBookGroup> groupWithName(const QString& name);       // a new one when there is none
bool renameGroup(qint64 groupId, const QString& name);      // false when another one has that name
void moveBooks(const QStringList& bookIds, qint64 groupId); // -1 takes them out of their groups
void groupByCategory();                                     // the books that lie in no group
void removeBooks(const QStringList& bookIds);
bool hasOnlyMarks(const QString& bookId); // bookmarks or notes that the cloud can't give back
}
