#include "app/Reader/Shell/WayBack.h"

#include "app/Common/ZQGlobal.h"
#include "app/Reader/Content/ZQEpubContentViewController.h"

namespace {
constexpr QSizeF buttonSize(88, 26);
constexpr double distanceOfMiddle = 22; // from the lower edge: beside the time and the page's number
constexpr int mostPages = 3;

bool isSamePlace(const ZQBookMark& one, const ZQBookMark& other) {
    return one.chapterIndex == other.chapterIndex && one.elementStartIndex == other.elementStartIndex;
}
}

WayBack::WayBack(ZQEpubContentViewController& content, UIView& room, UIView* bar)
    : content(content), button(make<UIButton>()) {
    button->setTitle("返回原处");
    button->setFont(UIFont::systemFontOfSize(12));
    button->setBackgroundColor(QColor(128, 128, 128, 50), UIControl::Normal);
    button->setCornerRadius(buttonSize.height() / 2);
    button->setFrame({{(room.width() - buttonSize.width()) / 2,
                       room.height() - distanceOfMiddle - buttonSize.height() / 2},
                      buttonSize});
    button->setAutoresizingMask(UIView::FlexibleLeftMargin | UIView::FlexibleRightMargin |
                                UIView::FlexibleTopMargin);
    button->setHidden(true);
    button->addTarget(
        this,
        [this] {
            const Ref<ZQBookMark> wanted = place;
            forget();
            this->content.gotoPageWithBookmark(wanted, false);
        },
        UIControl::TouchUpInside);
    room.insertSubviewBelow(button, bar);
}

void WayBack::keep() {
    if (!place) place = content.curReadBookmark();
    shown = content.curReadBookmark();
    pagesSince = 0;
}

void WayBack::didShowPage() {
    const Ref<ZQBookMark> page = content.curReadBookmark();
    if (!place || !page) return;
    if (content.isAt({place->chapterIndex, int(place->elementStartIndex)})) return forget();
    if (!isSamePlace(*page, *shown)) pagesSince++;
    shown = page;
    if (pagesSince > mostPages) return forget();
    offer(true);
}

void WayBack::setCovered(bool covered) {
    isCovered = covered;
    button->setHidden(!isOffered || isCovered);
}

void WayBack::offer(bool offered) {
    isOffered = offered;
    button->setTitleColor(ZQGlobal::getReaderNightModeState() ? QColor(170, 170, 170) : QColor(85, 85, 85));
    if (!isOffered) place = nullptr;
    setCovered(isCovered);
}
