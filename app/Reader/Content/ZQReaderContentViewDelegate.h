#pragma once

#include <QString>

class UIView;
class ZQPageView;

// What the pages tell the reading screen around them, and ask of it.
class ZQReaderContentViewDelegate {
public:
    virtual ~ZQReaderContentViewDelegate() = default;

    virtual void didPageLoadingFinished(ZQPageView*) {}
    // The current page is another one, or has been drawn anew: a ZQPageView or the ending page.
    virtual void didScrollToPageView(UIView*) {}
    virtual void didShowPageView() {}
    virtual void willJump() {} // by a link, an entry or a mark: the way back should be kept
    virtual void curPageBookmarkStateChanged(bool /*hasBookmark*/) {}
    virtual void pageWasPulled() {} // for its bookmark
    virtual void scrollViewWillBeginDragging() {}
    virtual void hasReachedFirst() {}
    virtual void hasReachedLast() {}

    // Between these two, pages have no numbers. A count that another one overtakes doesn't tell its end.
    virtual void willCaculateTotalPage() {}
    virtual void didCaculateTotalPage() {}

    virtual bool isPageCoveredByTips() { return false; }
    virtual bool isToolbarVisible() { return false; }
    virtual void setToolbarHidden(bool /*hidden*/, bool /*animated*/) {}

    virtual void buyBook() {}
    virtual void gotoBookBar() {}
    virtual void gotoBookBarAndPublish() {}
    virtual void gotoBookStore() {}
    virtual void openBookDetailView(const QString& /*productId*/, const QString& /*saleId*/,
                                    int /*bookType*/) {}
    virtual void showRechargeView() {}
    virtual void sendThisBook() {}
    virtual void addThisBookToStrategy() {}

    virtual void ttsDidFinished() {}
    virtual void setTodayTrainingRage(float /*share*/) {}
    virtual void readTrainingStopTTS() {}
};
