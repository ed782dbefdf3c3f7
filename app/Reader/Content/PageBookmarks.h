#pragma once

#include "app/Reader/Pages/ZQPageView.h"

// The bookmarks of a page, and its ribbon. They are rows of the database, asked for each time.
// No view, and one that isn't drawn yet, has none and takes none.
namespace PageBookmarks {
bool has(const ZQPageView* view);
bool add(ZQPageView* view);
bool removeFirst(ZQPageView* view);

// Of any kind of mark: a place lies where it starts, a passage on all pages that it touches.
bool contains(const ZQPageView* view, const ZQBookMark& mark);
}
