#pragma once

// Settings of the shelf.
namespace ZQBSUserDefaults {
// What the application opens with.
enum WhereToGo { Anywhere, BookShelf, LastReadBook };
WhereToGo currentWhereToGoSetting();
void setWhereToGoSettingLastReadBook();
void setWhereToGoSettingBookShelf();
}
