#pragma once

#include "standin/core/Call.h"

// The articles of all channels, as the home tab and the sub-home list them.
namespace standin {
constexpr char bookListColumn[] = "featuredBookLists"; // the "columnType" that lists the guides with books

QJsonObject feedItemJson(Call& call, const Row& article);             // with its channel and its author
QJsonObject bookListColumnJson(Call& call, qint64 start, qint64 end); // the end is not included
}
