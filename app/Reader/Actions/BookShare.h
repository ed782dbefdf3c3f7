#pragma once

#include "app/ZQFramework/Route/ContentKind.h"
#include "app/ZQFramework/Store/Records/ZQEBook.h"

class ShareInfo;
class UIImage;
class UIViewController;

// Offers something of the open book for sharing, over a page.
namespace BookShare {
Ref<ShareInfo> infoOf(const ZQEBook& book, ContentKind kind); // with the book's own summary
void shareBook(const ZQEBook& book, UIViewController& page);
void sharePicture(const ZQEBook& book, const UIImage& picture, UIViewController& page);
}
