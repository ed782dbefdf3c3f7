#pragma once

#include "app/Reader/Content/BookPages.h"
#include "app/Reader/Content/ContentMedia.h"
#include "app/Reader/Content/ContentTaps.h"
#include "app/Reader/Content/ContentTraining.h"
#include "app/Reader/Content/PageBookmarks.h"
#include "app/Reader/Content/PageRenderer.h"
#include "app/Reader/Content/ReadingPosition.h"
#include "app/Reader/Content/ZQReaderContentViewDelegate.h"
#include "app/Reader/Pages/ZQContentScrollView.h"
#include "app/Reader/Selection/ContentSelection.h"
#include "app/Reader/Speech/ContentSpeech.h"
#include "app/Services/OpenBooks/Kernel/ZQEpubKernel.h"
#include "app/Services/OpenBooks/Kernel/ZQTxtKernel.h"
#include "app/Services/OpenBooks/ShowsBook.h"
#include "platform/ui/UIViewController.h"

class ZQEndingPageView;

// Asks the open book to show the place of the ZQBookMark under "jumpto".
inline const QString NOTIFICATION_JUMP_WITH_BOOKMARK = "NOTIFICATION_JUMP_WITH_BOOKMARK";

// The pages of a book whose text reflows, EPUB or plain text, inside the reading screen. It opens the book
// when its view loads, and shows a page once it has a page style and is told where to go. Main thread only.
// What is virtual is what a serial, whose chapters come one by one, does in a way of its own.
class ZQEpubContentViewController : public UIViewController,
                                    public ShowsBook,
                                    public ZQContentScrollViewDatasource,
                                    public ZQContentScrollViewDelegate {
    Q_OBJECT
public:
    ZQEpubContentViewController();
    ~ZQEpubContentViewController() override;

    // Set before the view loads.
    Ref<ZQReadBook> readBook;
    QPointer<UIViewController> readerView;
    Weak<ZQPageGestureDelegate> gestureDelegate;
    Weak<ZQReaderContentViewDelegate> contentDelegate;
    bool isNightMode = false; // for the pages made or coloured from now on

    // How far the book is open, as its reader says. While the chapters are loaded, the kernel is busy with
    // them on another thread, and whoever asks it would wait.
    enum Loading { NotYet, Chapters, Done, Failed };
    Loading loading = NotYet;
    bool isLoadingChapters() const { return loading == Chapters; }
    bool isOpen() const { return loading == Done; }
    bool openBookFailed() const { return loading == Failed; }
    ReadingPlace startPlace; // where this reading began

    ContentSelection selection{*this};
    ContentSpeech speech{*this};
    ContentTraining training{*this};

    ZQContentScrollView* contentView() const { return contentView_.get(); }

    void loadKernel();
    ZQKernel* kernel() const override { return kernel_.get(); }
    ZQTxtKernel* txtKernel() const { return qobject_cast<ZQTxtKernel*>(kernel()); }
    ZQEpubKernel* epubKernel() const { return qobject_cast<ZQEpubKernel*>(kernel()); }
    bool onlySupportLandscape() const { return isLandscapeOnly; }
    bool isTTSSupported() const { return allowsSpeech; }
    bool isBig5Supported() const { return allowsBig5; }
    // When the reader closes: cancels all renders and counts, and starts none ever after, whatever turn is
    // still under way. Doesn't wait for those that run.
    virtual void stopUsingKernel();

    // These lay the book out anew and keep the place.
    void setPageStyle(const Ref<ZQPageStyle>& style);
    void setPerLineWordCount(int count, int defaultCount);
    void setFont(const QString& fontFilePath);
    void setLinespacingStyle(float factor);
    // These keep the layout. The texture shows on pages drawn after it is set; no image for none.
    void setBackgroundColor(const QColor& background, const QColor& foreground);
    void setPageBackgroundImage(const UIImage& image);
    UIImage pageBackgroundImage() const;
    void setFlipPageAnimation(int type) { contentView_->setAnimationType(type); }
    void reloadPageViews();
    void redrawPage(ZQPageView* view) { shouldLoadPageView(view, view->page()->pageNumber); }
    void cancelAllRenderOperations() { renderer.cancelAll(); }

    void keepWayBack() { delegate().willJump(); } // before one of these, when the reader wants it
    void gotoPlace(ReadingPlace place);
    void gotoProgress(double fraction);
    void gotoPageNumber(int number); // in the book, from 0
    void gotoPageWithBookmark(const Ref<ZQBookMark>& mark) { gotoPageWithBookmark(mark, true); }
    virtual void gotoPageWithBookmark(const Ref<ZQBookMark>& mark, bool checkCurrentPage);
    virtual void gotoPageWithOutline(const Ref<ZQOutline>& entry);
    virtual void scrollToNextPage(bool animated);
    virtual void scrollToPreviousPage(bool animated);
    virtual bool buysNextChapter() const { return false; } // by itself, when somebody comes to it
    // Within a page that is wider than the screen.
    void scrollToNextScreen() { scrollCurrentPage(NextSide); }
    void scrollToPreviousScreen() { scrollCurrentPage(PrevSide); }
    Ref<ZQBookMark> curReadBookmark() const { return position.curReadBookmark; }
    bool isAt(const ReadingPlace& place) const { return position.isAt(place); }
    std::optional<ReadingPlace> readingPlace() const { return position.place; }

    virtual void calculeTotalPage();
    virtual void cancelCalculeTotalPage();
    int pageCount() const { return kernel_ ? kernel_->totalPageNumber() : 0; }
    int currentPageNumber() const { return readBook->currentPageNo; } // from 0
    // In the book, from 1. While pages are counted the first answers -1, the others 0.
    virtual int pageNumForPageView(const UIView* view) const;
    int pageNumForPlace(const ReadingPlace& place) const;
    int pageNumForBookmark(const ZQBookMark& mark) const { return pageNumForPlace(ReadingPlace::of(mark)); }
    // The entry of the contents that holds on a page; null for what is no page.
    Ref<ZQOutline> chapterForPageView(const UIView* view, int maxLevel = BookPages::AnyLevel) const;
    Ref<ZQOutline> chapterContainsPageNum(int number) const {
        return pages().entryWithPage(number);
    } // from 0
    bool isCurrentEndingPageView() const;
    void bookIsOwned();              // the ending page of its trial sells it no more
    bool isAtLastPageOfText() const; // behind which an ending page may lie

    bool hasBookmarkForCurPage() const { return PageBookmarks::has(currentPageView()); }
    bool addBookmarkForCurPage() { return PageBookmarks::add(currentPageView()); }
    bool removeBookmarkForCurPage() { return PageBookmarks::removeFirst(currentPageView()); }
    void refreshPageForBookmark(const Ref<ZQBookMark>& mark);
    void refreshAllLoadedPagesBookMarks();

    // The delegate gives each page its search results when it hears that the page has loaded.
    void loadSearchResultsForCurPageViews();
    static bool isPageViewContainsSearchResult(const UIView* view, const ZQBookInnerSearchResult& result);
    void highlightSearchResult(const ZQBookInnerSearchResult& result); // goes there; it is marked already
    void cancelHighlightSearchResult();

    bool isPlaying() const; // reads aloud, or plays a medium
    void stopMediaPlayer() { media.stopMediaPlayer(); }
    void stopPlayAudio() { media.stopPlayAudio(); }
    void stopPlayVideo() { media.stopPlayVideo(); }

    ZQPageView* currentPageView() const; // null also on the ending page
    QList<Ref<ZQPageView>> loadedPageViews() const;

    void viewDidLoad() override;
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;
    void viewWillDisappear(bool animated) override;
    void viewDidDisappear(bool animated) override;
    bool shouldAutorotate() override { return false; }
    UIInterfaceOrientationMask supportedInterfaceOrientations() override;

protected:
    // A page is placed when its chapter is counted, and drawn when it is placed.
    virtual void setCurPageViewWithOutline(const Ref<ZQOutline>& chapter, int pageIndex);
    void setCurPageViewWithOutline(const Ref<ZQOutline>& chapter, int elementIndex, const QString& anchor,
                                   double shareAbove = 0);
    virtual void configPageViewBefore(ZQPageView* view, const ZQBookPage& existing);
    virtual void configPageViewAfter(ZQPageView* view, const ZQBookPage& existing);
    virtual bool hasPreviousPage(const UIView* view) const;
    virtual bool hasNextPage(const UIView* view) const;
    virtual Ref<UIView> endingPageView();
    Ref<UIView> asEndingPage(const Ref<ZQEndingPageView>& ending); // gives it its place behind the last page
    virtual void setChapterNameAndPageNumForPageView(ZQPageView* view);
    void contentScrollViewAttemptLoadPrevPage(ZQContentScrollView*) override;
    void contentScrollViewAttemptLoadNextPage(ZQContentScrollView*) override;
    void contentScrollViewDidScrollToPage(ZQContentScrollView*, UIView* page, bool animated) override;

    ZQReaderContentViewDelegate& delegate() const; // one that does nothing when there is none
    BookPages pages() const { return BookPages(engineKernel()); }

private:
    friend class ContentTraining;
    using PageFinder = std::function<std::optional<int>()>; // nothing: the page isn't shown

    ZQEngineKernel* engineKernel() const; // null also once the reader has closed
    void restyle(const std::function<void(ZQPageStyle&)>& change);

    Ref<ZQPageView> makePageView(const Ref<ZQOutline>& chapter, int pageNumber);
    void showPageView(const Ref<ZQPageView>& view, const PageFinder& findPage);
    void placePageView(ZQPageView* view, const PageFinder& findPage);
    bool trainingAllows(ZQPageView* view, int pageNumber, const ReadingPlace& place);
    void shouldLoadPageView(ZQPageView* view, int pageNumber);
    void didFinishedLoadPageView(ZQPageView* view);
    bool hasEndingPage() const;
    bool contentScrollViewHasPrevPage(ZQContentScrollView*) override;
    bool contentScrollViewHasNextPage(ZQContentScrollView*) override;
    Ref<UIView> contentScrollViewPageViewBeforePage(ZQContentScrollView*, UIView* current) override;
    Ref<UIView> contentScrollViewPageViewAfterPage(ZQContentScrollView*, UIView* current) override;

    void gotoEndingPage();
    void scrollCurrentPage(PageSide side);
    bool isAtFirstPage() const;
    bool isAtLastPage() const;
    void showReachedFirstMessage();
    void showReachedLastMessage();

    void didFinishedCaculateTotalPage();
    void setBookmarkStateForPageView(ZQPageView* view, bool reloadNotes);
    void didUpdateCurrentPage(ZQPageView* view);
    void notePageInBook(const ZQBookPage& page);
    void showAnswerGuideTip();
    void contentScrollViewWillBeginDragging(ZQContentScrollView*) override;

    Ref<ZQContentScrollView> contentView_;
    Ref<ZQKernel> kernel_;
    bool isLandscapeOnly = false;
    bool allowsSpeech = false;
    bool allowsBig5 = false;
    bool isClosed = false;
    bool isBookCounted = false;
    QPointer<UIView> curPageView;    // the last one that the scroller has reported
    QPointer<ZQPageView> jumpTarget; // until it is drawn; its neighbours wait for that

    PageRenderer renderer;
    ReadingPosition position;
    ContentMedia media{*this};
    ContentTaps taps{*this, media};
};
