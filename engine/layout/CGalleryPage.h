#pragma once

#include "engine/layout/BasePage.h"

namespace engine {

// One picture of a gallery with its text: a page inside a page.
class CGalleryPage : public BasePage {
public:
    void setImage(int element, const Rect& rect) {
        elementIndex = element;
        imageRect = rect;
    }
    const Rect& getImageRect() const { return imageRect; }
    // -1 until there is one.
    int getElementIndex() const { return elementIndex; }

private:
    Rect imageRect;
    int elementIndex = -1;
};

}
