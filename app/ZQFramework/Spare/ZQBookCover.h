/*
 * Adds rewriting of cover addresses to the ZQBookCover helpers.
 */
#pragma once

#include "app/ZQFramework/Category/ZQBookCover.h"

namespace ZQBookCover {
QString ebookCoverURLStringWithBaseURLString(const QString& address, const QSizeF& size); // the same cover's
}
