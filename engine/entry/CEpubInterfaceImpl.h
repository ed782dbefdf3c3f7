#pragma once

#include "engine/entry/CClickResult.h"
#include "engine/entry/CInterfaceImpl.h"

namespace engine {

class CFormElement;
class ImageElement;

// Finds out what a tap on a page hits.
class CEpubInterfaceImpl : public CInterfaceImpl {
public:
    using CInterfaceImpl::CInterfaceImpl;

    // False when nothing lies under the point. The page of a link's anchor is left open: other documents may
    // only be asked when this one is free again.
    bool clickOnPage(Point point, CClickResult& result);
    // Whether that was a link such as notes have.
    bool hasHitNoteNumber() const { return hitsNoteNumber; }

private:
    void tapControl(CFormElement& control, int index, CClickResult& result) const;
    void classifyImageClick(const ImageElement& image, int index, CClickResult& result) const;
    ClickType findImageType(const ImageElement& image, const Rect& place) const;
    std::u16string getCaptions(const BaseLabel& label) const;
    int getClickColor(const BaseLabel& label) const;
    void findSurroundings(const BaseLabel& label, CClickResult& result) const;
    void findLink(const BaseLabel& label, CClickResult& result);
    bool isNoteNumber(const BaseLabel& link) const;
    std::u16string getTextOf(const BaseLabel& label) const;

    bool hitsNoteNumber = false;
};

}
