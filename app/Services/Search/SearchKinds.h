#pragma once

#include "app/Links/SearchPage.h"

#include <QStringList>

// What is searched for. All but the last are the picker's, in its order.
namespace SearchKind {
enum { EBooks, PaperBooks, VipBooks, Channels, Articles, Bars, OwnBooks };

inline const QStringList titles{"电子书", "纸书", "VIP", "频道", "文章", "书吧"};
inline bool isOfStoreBooks(int kind) { return kind >= EBooks && kind <= VipBooks; }
}

namespace SearchRank {
enum { Overall, Sales, Price, Time };
}

namespace SearchWord {
inline constexpr int longest = 50;
inline const QString tooLong = "超出搜索字数限制";
}
