#pragma once

#include "app/Common/ZQBSUserDefaults.h"
#include "app/Common/ZQGlobal.h"

// The person of the tests knows the reader: its tips stay away, unless a test has them forgotten.
namespace SeenTips {
inline void set(bool areSeen) {
    ZQGlobal::setHasOpenNewReader(areSeen);
    ZQGlobal::setIsAlreadyShowTTSTip(areSeen);
    ZQGlobal::setIsAlreadyShowSettingTip(areSeen);
    ZQGlobal::setIsAlreadyShowCategoryTip(areSeen);
    ZQGlobal::setIsAlreadyShowBrightnessTip(areSeen);
}

inline void markAll() {
    set(true);
    if (!ZQBSUserDefaults::isHasSetWhereToGo()) ZQBSUserDefaults::setWhereToGoSettingBookShelf();
}

// Of the pages outside the reader.
inline void markGuides() {
    ZQGlobal::setHasShowSearchBarGuideView(true);
    ZQGlobal::setHasShowRechargeLeadView(true);
    ZQGlobal::setHasShowShakeLeadView(true);
    ZQGlobal::setHasShowUserCenterGuide(true);
    ZQGlobal::setHasShowHomeGuideView(true);
    ZQGlobal::setHasShowCloudShelfGuideView(true);
    ZQGlobal::setHasShowMainPageGuideView(true);
    ZQGlobal::setHasShowBookFriendGuideView(true);
}

inline void forget() {
    set(false);
    UserDefaults::standard().remove("bookShelfWhereToGoKey");
}
}
