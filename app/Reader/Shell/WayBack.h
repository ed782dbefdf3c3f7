#pragma once

#include "app/Reader/Content/ReadingPosition.h"
#include "platform/ui/UIButton.h"

#include <QPointer>

class ZQEpubContentViewController;
class ZQPageView;

// After a link, an entry of the contents, a mark or a search has led away, a button at the foot of the page
// leads back to where the reader was, jump by jump. It goes when he is back, or has read on for some pages.
class WayBack : public Object {
public:
    // The button lies below the bars, in the same view.
    WayBack(ZQEpubContentViewController& content, UIView& room, UIView* bar);

    void keep();                     // before each jump, which may come to nothing
    void didShowPage();              // also the same one anew
    void setCovered(bool isCovered); // what is shown meanwhile is one jump
    void showButton();               // unless there is no way, or a voice leads

    // Where he was before the first jump; null without a way.
    Ref<ZQBookMark> beginning() const { return places.value(0); }

private:
    void goBack();
    void followPage();

    ZQEpubContentViewController& content;
    const Ref<UIButton> button;
    QList<Ref<ZQBookMark>> places;          // the button leads to the last one
    QList<QPointer<ZQPageView>> pagesReady; // when a jump was asked for: it shows none of them, a turn does
    std::optional<ReadingPlace> shown;      // on the page counted last; larger letters leave it
    int pagesSince = 0;
    bool isCovered = false, hasMissedPages = false;
};
