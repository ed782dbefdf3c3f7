#pragma once

#include "standin/articles/Articles.h"

namespace standin {
// A row of `articles` among somebody's publications, or in a collection.
QJsonObject listedArticleJson(Call& call, const Row& article);
}
