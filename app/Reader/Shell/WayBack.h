#pragma once

#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "platform/ui/UIButton.h"

class ZQEpubContentViewController;

// After a link, an entry of the contents, a mark or a search has led away, a button at the foot of the page
// leads back to where the reader was. It goes when he is back, or has read on for some pages.
class WayBack : public Object {
public:
    // The button lies below the bars, in the same view.
    WayBack(ZQEpubContentViewController& content, UIView& room, UIView* bar);

    void keep();        // before each jump
    void didShowPage(); // also the same one anew
    void setCovered(bool isCovered);

private:
    void forget() { offer(false); }
    void offer(bool isOffered);

    ZQEpubContentViewController& content;
    const Ref<UIButton> button;
    Ref<ZQBookMark> place; // null while there is no way back
    Ref<ZQBookMark> shown; // the page counted last
    int pagesSince = 0;
    bool isOffered = false, isCovered = false;
};
