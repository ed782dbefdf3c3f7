#pragma once

#include <QString>

// Settings of the shelf.
namespace ZQBSUserDefaults {
// What the application opens with.
enum WhereToGo { Anywhere, BookShelf, LastReadBook };
bool isHasSetWhereToGo();
WhereToGo currentWhereToGoSetting();
void setWhereToGoSettingLastReadBook();
void setWhereToGoSettingBookShelf();

bool showsShelfAsList(); // not as a grid of covers
void setShowsShelfAsList(bool isList);

void setLastReadBookID(const QString& bookId);
}
