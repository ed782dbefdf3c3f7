/*
 * Keeps a picture's element and place, and tells the parent both.
 */
#include "engine/layout/CGalleryPage.h"

namespace engine {

void CGalleryPage::addGalleryImage(int index, const Rect& rect) {
    imageRect = rect;
    parent->addGalleryImage(index, rect);
    elementIndex = index;
}

}
