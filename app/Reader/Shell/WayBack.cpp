/*
 * Keeps the places that jumps have left as a stack, with a button that leads to the top one. keep
 * adds a place before the jump; when a page comes, didShowPage drops the places that are no longer
 * needed and shows or hides the button.
 */
#include "app/Reader/Shell/WayBack.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"

#include <algorithm>

namespace {
constexpr QSizeF buttonSize(88, 26);
constexpr double distanceOfMiddle = 22; // from the lower edge: beside the time and the page's number
constexpr int mostPages = 3;
}

WayBack::WayBack(ZQEpubContentViewController& content, UIView& room, UIView* bar)
    : content(content), button(make<UIButton>()) {
    button->setTitle("返回原处");
    button->setFont(UIFont::systemFontOfSize(12));
    button->setBackgroundColor(QColor(128, 128, 128, 50), UIControl::Normal);
    button->setCornerRadius(buttonSize.height() / 2);
    // The middle of the button lies 22 above the lower edge: in a view 600 high its top is at 600
    // - 22 - 13 = 565.
    button->setFrame({{(room.width() - buttonSize.width()) / 2,
                       room.height() - distanceOfMiddle - buttonSize.height() / 2},
                      buttonSize});
    button->setAutoresizingMask(UIView::FlexibleLeftMargin | UIView::FlexibleRightMargin |
                                UIView::FlexibleTopMargin);
    button->setHidden(true);
    button->addTarget(this, &WayBack::goBack, UIControl::TouchUpInside);
    room.insertSubviewBelow(button, bar);
}

void WayBack::keep() {
    const Ref<ZQBookMark> here = content.curReadBookmark();
    if (!here) return;
    places << here;
    shown = content.readingPlace();
    pagesSince = 0;
    pagesReady.clear();
    for (const Ref<ZQPageView>& page : content.loadedPageViews())
        pagesReady << page.get();
}

void WayBack::goBack() {
    const Ref<ZQBookMark> wanted = places.takeLast();
    pagesSince = 0;
    button->setHidden(true); // until the page is there
    content.gotoPageWithBookmark(wanted, false);
}

void WayBack::didShowPage() {
    // Pages that come while covered are just noted; setCovered makes up for them with a single
    // call.
    hasMissedPages = isCovered;
    if (isCovered || places.isEmpty()) return;
    if (!content.isCurrentEndingPageView()) followPage();
    showButton();
}

void WayBack::followPage() {
    // A page that was loaded before the jump was asked for means that the jump came to nothing, so
    // its place is dropped. The list serves for one page and is then emptied.
    const bool hasOnlyTurned = pagesReady.contains(content.currentPageView());
    pagesReady.clear();
    if (hasOnlyTurned) places.removeLast();

    const auto isHere = [this](const Ref<ZQBookMark>& place) {
        return content.isAt(ReadingPlace::of(*place));
    };
    // Arriving at B with A, B and C kept leaves A. If no place matches, nothing is erased.
    places.erase(std::ranges::find_if(places, isHere), places.end());

    if (shown != content.readingPlace()) pagesSince++;
    shown = content.readingPlace();
    // The page a jump lands on counts as 1, so the third turn after it makes 4 and drops the whole
    // way.
    if (pagesSince > mostPages) places.clear();
}

void WayBack::setCovered(bool covered) {
    isCovered = covered;
    if (!isCovered && hasMissedPages) didShowPage();
    showButton();
}

void WayBack::showButton() {
    button->setTitleColor(ZQGlobal::getReaderNightModeState() ? QColor(170, 170, 170) : QColor(85, 85, 85));
    button->setHidden(places.isEmpty() || isCovered || content.speech.isOn() ||
                      content.isCurrentEndingPageView());
}
