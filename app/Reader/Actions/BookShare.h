#pragma once

#include "app/ZQFramework/Store/Records/ZQEBook.h"

class UIImage;
class UIViewController;

// Offers something of the open book for sharing, over a page.
namespace BookShare {
void shareBook(const ZQEBook& book, UIViewController& page);
void sharePicture(const ZQEBook& book, const UIImage& picture, UIViewController& page);
}
