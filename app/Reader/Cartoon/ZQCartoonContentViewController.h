#pragma once

#include "app/Reader/Cartoon/ZQCartoonPageView.h"
#include "app/Reader/Grid/ZQGridView.h"
#include "app/Reader/Sync/Absence.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/Services/OpenBooks/ZQReadBook.h"
#include "platform/ui/UIViewController.h"

// What the pages of a comic tell the reader around them, and ask of it.
class ZQCartoonContentDelegate {
public:
    virtual ~ZQCartoonContentDelegate() = default;
    virtual void resetLeftViewChapterInfo() {} // chapters and pages are known
    virtual void currentPageChanged() {}
    virtual void marksHaveCome() {} // from the cloud
    virtual void hideToolbar() {}
    virtual bool isToolBarHidden() { return false; }
    virtual void closeCartoonView() {}
    virtual void showRechargeView() {}
};

// The pages of a comic in one strip. It opens its book when its view loads; what is virtual is what a serial
// does in a way of its own.
class ZQCartoonContentViewController : public UIViewController,
                                       public ZQGridViewDataSource,
                                       public ZQGridViewDelegate {
    Q_OBJECT
public:
    // Set before the view loads.
    Ref<ZQReadBook> book;
    Weak<ZQCartoonContentDelegate> delegate;

    const Ref<ZQCartoonKernel> kernel = make<ZQCartoonKernel>();
    ZQGridView* gridView() const { return grid.get(); }
    const QList<ZQImageInfo>& imageInfos() const { return pages; } // one for each cell
    virtual void stopUsingKernel();                                // when the reader closes

    ZQCartoonPageView* currentPageView() const;   // null while there is no page, like the next two
    Ref<ZQOutline> currentShowingOutline() const; // its file
    Ref<ZQOutline> currentShowingChapter() const; // its entry of the contents
    int currentShowingPageNum() const;            // in the book, from 1

    // What the reader's slider counts, from 1: pages.
    virtual int progressTotal() const { return int(pages.size()); }
    virtual int progressValue() const { return currentShowingPageNum(); }
    virtual bool isAtEnd() const; // of the book; of a picture higher than the screen its last part
    virtual void gotoProgressValue(int value) { gotoPageNum(value); }

    void gotoPageNum(int number, std::optional<double> shareAbove = {}); // in the strip, from 1
    virtual void gotoPageWithOutline(const Ref<ZQOutline>& entry);
    virtual void gotoPageWithBookMark(const Ref<ZQBookMark>& mark);
    virtual void gotoNextChapter();
    virtual void gotoPrevChapter();
    void setScrollHorizonal(bool isHorizontal);

    bool handleTapAtPoint(const QPointF& point); // false in the middle, where it turns no page
    void handleDoubleTapAtPoint(const QPointF& point);

    bool hasBookmarkForCurPage() const;
    bool addBookmarkForCurPage();
    bool removeBookmarkForCurPage();
    void refreshPageForRemoveBookmark(const ZQBookMark& mark);

    void viewDidLoad() override;
    void viewDidLayoutSubviews() override;
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;

protected:
    virtual void loadKernelData();
    virtual void currentPageChanged();        // the strip has come to rest
    virtual void gridViewScroll() {}          // a drag begins
    ZQCartoonContentDelegate& reader() const; // one that does nothing when there is none

    Ref<ZQGridView> grid;
    QList<ZQImageInfo> pages;
    Ref<ZQBookMark> curReadBookmark;
    bool isClosed = false;

private:
    const Ref<Absence> absence = make<Absence>();
    void loadContent();
    void setupGridView();
    void reloadGridView();
    void saveCurReadBookmark();
    void setBookMarkStateForPageView(ZQCartoonPageView* view);
    bool maySync() const;
    void fetchBookmarks(); // from the cloud
    void sendBookmarks();

    int numberOfCellsInGridView(ZQGridView*) override { return int(pages.size()); }
    Ref<ZQGridViewCell> gridViewCellForIndex(ZQGridView*, int index) override;
    QSizeF gridViewSizeForCellAtIndex(ZQGridView*, int index) override;
    void gridViewDidScroll(ZQGridView*) override;
    void gridViewWillBeginDragging(ZQGridView*) override;
    void gridViewDidEndDragging(ZQGridView*, bool willDecelerate) override;
    void gridViewDidEndDecelerating(ZQGridView*) override { currentPageChanged(); }
    bool gridViewShouldBeginZoom(ZQGridView*) override { return reader().isToolBarHidden(); }
};
