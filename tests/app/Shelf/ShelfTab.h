/*
 * Launches the application for a test and reads the shelf page from inside. tabs takes the first
 * controller of the navigation, page picks the shelf's tab from it, and cell goes on to a single
 * item. names collects groups and books alike, while shown covers books only.
 */
#pragma once

#include "app/Shelf/Groups/ShelfGroupCell.h"
#include "app/Shelf/Page/BookShelfCell.h"
#include "app/Shelf/Page/BookShelfNewViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/Shelf/Shelf.h"

// The application after its first start, on the shelf tab.
struct ShelfTab : Shelf {
    ShelfTab() { launch(); }

    static ZQTabBarController& tabs() {
        return static_cast<ZQTabBarController&>(*navigation()->viewControllers()[0]);
    }
    static BookShelfNewViewController& page() {
        return static_cast<BookShelfNewViewController&>(*tabs().controllerAtIndex(ZQRoute::BookShelf));
    }
    // Settles first, so that the cell belongs to the finished layout. The cast gives null for a
    // group's cell or none at all.
    static BookShelfCell* cell(int item) {
        settle();
        return qobject_cast<BookShelfCell*>(page().collectionView->cellForItem({0, item}));
    }
    // Of the groups and books in sight.
    static QStringList names() {
        QStringList names;
        for (const ShelfItemCell* cell : all<ShelfItemCell>())
            names << cell->nameLabel->text();
        return names;
    }
    // "name state" of the books in sight.
    static QStringList shown() {
        QStringList books;
        // Stops at the first item that is not a book, so books behind a group are not listed.
        while (const BookShelfCell* book = cell(books.size()))
            books << book->nameLabel->text() + ' ' + book->stateLabel->text();
        return books;
    }
};
