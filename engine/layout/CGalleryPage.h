#pragma once

#include "engine/layout/BasePage.h"

namespace engine {

// One picture of a gallery with its text: a page inside a page.
class CGalleryPage : public BasePage {
public:
    explicit CGalleryPage(BasePage* parent) : parent(parent) {}

    void addGalleryImage(int elementIndex, const Rect& rect) override;
    const Rect& getImageRect() const { return imageRect; }
    void setParentPage(BasePage* page) { parent = page; }
    // The first element of the first line put into it; -1 until there is one.
    int getElementIndex() const { return elementIndex; }
    void setElementIndex(int index) { elementIndex = index; }

private:
    Rect imageRect;
    BasePage* parent;
    int elementIndex = -1;
};

}
