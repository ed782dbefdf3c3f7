#pragma once

#include "app/Links/SearchPage.h"
#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"

// The right side of the navigation bar above a feed.
inline QList<Ref<UIBarButtonItem>> searchEntryItems(UIViewController* page) {
    const auto search = itemWithImageName("search", page, [] { openSearchPage(); });
    search->view()->accessibilityLabel = "搜索";
    return {spacer(), search, spacerWithWidth(-8)};
}
