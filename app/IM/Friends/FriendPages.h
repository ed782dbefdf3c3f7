#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "app/ZQFramework/Route/ZQRoute.h"

// What the pages of book friends have in common.
namespace FriendPages {
inline ZQPromptMetadata nobodyPrompt(int code, const Answer& button = {}) {
    if (code != ZQViewController::emptyResult) return {};
    return {"blank_wodedushu_shuyou", "男神软妹文青学霸一个没有？", button};
}

// The search takes the place of the field that was tapped, so it comes without a movement.
inline void openSearch(const Ref<UIViewController>& page) {
    ZQRoute::route().navigationController()->pushViewController(page, false);
}
}
