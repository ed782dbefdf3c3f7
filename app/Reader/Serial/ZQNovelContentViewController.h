#pragma once

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Reader/Serial/ChapterFetch.h"
#include "app/ZQFramework/Controller/ZQPromptView.h"

// The pages of a serial novel. Each chapter is a file of its own, which is fetched, and if need be bought,
// before it is shown. The book as a whole is never counted.
class ZQNovelContentViewController : public ZQEpubContentViewController {
    Q_OBJECT
public:
    void setChapters(const QList<Ref<ZQOutline>>& rows); // the list of SerialChapters
    // While they are read; false when places would move.
    bool renewChapters(const QList<Ref<ZQOutline>>& newest);
    Ref<ZQOutline> currentOutline() const; // null before there is a list
    void batchDownloadNovelChapters(const ZQBatchBuyInfo& offer);
    Q_SIGNAL void followChanged(bool isFollowed); // on the ending page
    Q_SIGNAL void isComic();                      // whatever the shelf says
    Q_SIGNAL void isNearEnd();                    // of the newest chapter

    using ZQEpubContentViewController::gotoPageWithBookmark;
    void gotoPageWithBookmark(const Ref<ZQBookMark>& mark, bool checkCurrentPage) override;
    void gotoPageWithOutline(const Ref<ZQOutline>& entry) override;
    void scrollToNextPage(bool animated) override;
    void scrollToPreviousPage(bool animated) override;
    bool buysNextChapter() const override;
    void calculeTotalPage() override;
    void cancelCalculeTotalPage() override {}
    int pageNumForPageView(const UIView*) const override { return 0; }
    void stopUsingKernel() override;
    bool prefersStatusBarHidden() override { return true; } // below the order page

protected:
    void setCurPageViewWithOutline(const Ref<ZQOutline>& chapter, int pageIndex) override;
    void configPageViewBefore(ZQPageView* view, const ZQBookPage& existing) override;
    void configPageViewAfter(ZQPageView* view, const ZQBookPage& existing) override;
    bool hasPreviousPage(const UIView* view) const override;
    bool hasNextPage(const UIView* view) const override;
    Ref<UIView> endingPageView() override;
    void setChapterNameAndPageNumForPageView(ZQPageView* view) override;
    void contentScrollViewAttemptLoadPrevPage(ZQContentScrollView*) override { fetchAndTurn(PrevSide); }
    void contentScrollViewAttemptLoadNextPage(ZQContentScrollView*) override { fetchAndTurn(NextSide); }
    void contentScrollViewDidScrollToPage(ZQContentScrollView*, UIView* page, bool animated) override;

private:
    bool isPresent(ZQOutline& chapter) const;
    AsyncTask<> downloadChapter(const Ref<ZQOutline>& chapter, ChapterFetch::Price price);
    void prefetch(const Ref<ZQOutline>& chapter);
    // Only what was asked for last is done.
    void whenPresent(const Ref<ZQOutline>& chapter, const Block& show);
    void showFailure(const Ref<ZQOutline>& chapter, const Block& show);
    void showBuyInfoForChapter(const Ref<ZQOutline>& chapter, const Block& bought);
    void removePrompt();
    void replaceEndingAfter(const Ref<ZQOutline>& chapter);

    Ref<ZQOutline> missingChapterBeside(const UIView* view, PageSide side) const; // of the very next page
    void fetchAndTurn(PageSide side);

    int newestRequest = 0;
    // As long as there is no page to stay on.
    Block firstPlace;
    Ref<ZQPromptView> prompt;
};
