/*
 * Adds the cloud shelf to the Shelf fixture: ways to open it as lin or as whoever is signed in,
 * and lookups that go from a title to the seller's id, the local row and the file.
 */
#pragma once

#include "app/Services/Library/ZQShelfInterface.h"
#include "standin/StandIn.h"
#include "standin/books/BookFiles.h"
#include "standin/books/Books.h"
#include "standin/users/People.h"
#include "tests/app/Shelf/Shelf.h"

// The cloud shelf of somebody who has books of each kind.
struct Cloud : Shelf {
    void openCloudShelf(const QString& tab = "已购") {
        open("sb://BookShelf");
        tap("添加图书");
        tap("云书架");
        tap(tab);
    }
    void signInAndOpen(const QString& tab = "已购") {
        signInAs(standin::People::lin);
        openCloudShelf(tab);
    }
    static void choose(const QString& row) {
        tap("菜单");
        tap(row);
    }

    qint64 idOf(const QString& title) { return standin::bookTitled(seller.world(), title); }
    // Null when the book isn't on the local shelf, which tests use to see that it is gone.
    Ref<ZQEBook> rowOf(const QString& title) {
        return ZQShelfInterface::eBookFromShelf(QString::number(idOf(title)));
    }
    QString pathOf(const QString& title) { return inStoreFolder(QString::number(idOf(title)) + ".epub"); }
    // Compares the bytes with the seller's complete file, so a sample or a partial download fails.
    // The title must have a local row, as that is dereferenced.
    bool isWhole(const QString& title) {
        const auto content =
            standin::bookFile(seller.world().get("books", idOf(title)), standin::Extent::Whole);
        return rowOf(title)->downloadState == ZQEBook::Downloaded && Files::read(pathOf(title)) == content;
    }
};
