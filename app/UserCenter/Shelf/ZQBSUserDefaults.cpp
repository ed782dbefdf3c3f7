/*
 * Keeps the choice of the opening page as a string under one key in the user defaults.
 */
#include "app/UserCenter/Shelf/ZQBSUserDefaults.h"

#include "platform/core/UserDefaults.h"

namespace {
const QString key = "bookShelfWhereToGoKey", shelf = "BSGoBookShelf", lastBook = "BSGoLastReadBook";

void choose(const QString& place) {
    UserDefaults::standard().set(key, place);
    UserDefaults::standard().synchronize();
}
}

ZQBSUserDefaults::WhereToGo ZQBSUserDefaults::currentWhereToGoSetting() {
    const QString place = UserDefaults::standard().string(key);
    // A missing or unknown string counts as Anywhere, so a user who never chose needs no stored
    // value.
    return place == shelf ? BookShelf : place == lastBook ? LastReadBook : Anywhere;
}

void ZQBSUserDefaults::setWhereToGoSettingLastReadBook() { choose(lastBook); }
void ZQBSUserDefaults::setWhereToGoSettingBookShelf() { choose(shelf); }
