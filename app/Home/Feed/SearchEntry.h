#pragma once

#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "app/ZQFramework/Route/ZQRoute.h"

// The right side of the navigation bar above a feed.
inline QList<Ref<UIBarButtonItem>> searchEntryItems(UIViewController* page) {
    const auto search = itemWithImageName("search", page, [] {
        ZQRoute::route().pushViewWithURL("sb://Home/SearchController", {{"enterFrom", 0}});
    });
    search->view()->accessibilityLabel = "搜索";
    return {spacer(), search, spacerWithWidth(-8)};
}
