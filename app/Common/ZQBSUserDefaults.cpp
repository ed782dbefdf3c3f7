/*
 * Keeps the shelf's settings in the user defaults. The opening choice is stored as one of two
 * texts under a single key and translated back to the enum when read.
 */
#include "app/Common/ZQBSUserDefaults.h"

#include "platform/core/UserDefaults.h"

namespace {
const QString key = "bookShelfWhereToGoKey", shelf = "BSGoBookShelf", lastBook = "BSGoLastReadBook";
const QString listKey = "bookShelfIsList";

void choose(const QString& place) {
    UserDefaults::standard().set(key, place);
    UserDefaults::standard().synchronize();
}
}

bool ZQBSUserDefaults::isHasSetWhereToGo() { return UserDefaults::standard().contains(key); }

ZQBSUserDefaults::WhereToGo ZQBSUserDefaults::currentWhereToGoSetting() {
    // An unset key and an unknown text both give Anywhere; isHasSetWhereToGo tells them apart, as
    // it only asks whether the key exists.
    const QString place = UserDefaults::standard().string(key);
    return place == shelf ? BookShelf : place == lastBook ? LastReadBook : Anywhere;
}

void ZQBSUserDefaults::setWhereToGoSettingLastReadBook() { choose(lastBook); }
void ZQBSUserDefaults::setWhereToGoSettingBookShelf() { choose(shelf); }

bool ZQBSUserDefaults::showsShelfAsList() { return UserDefaults::standard().boolean(listKey); }
// Not synchronized at once, unlike the opening choice and the last book.
void ZQBSUserDefaults::setShowsShelfAsList(bool isList) { UserDefaults::standard().set(listKey, isList); }

void ZQBSUserDefaults::setLastReadBookID(const QString& bookId) {
    UserDefaults::standard().set("bookShelfLastReadBookIDKey", bookId);
    UserDefaults::standard().synchronize();
}
