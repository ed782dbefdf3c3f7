#pragma once

#include "app/Reader/Cartoon/ZQCartoonContentViewController.h"
#include "app/Reader/CartoonDownload/ZQCartoonDownloadManager.h"
#include "app/Reader/Serial/NewestChapters.h"
#include "app/ZQFramework/Controller/ZQPromptView.h"

// The pages of a serial comic. Each chapter is an archive of its own, whose pages are known once it is on the
// device and counted. The strip is a window of whole chapters that follow each other: it grows at the end
// that the reader comes to, and is trimmed at the other one.
class ZQOriginalCartoonViewController : public ZQCartoonContentViewController {
    Q_OBJECT
public:
    const Ref<ZQCartoonDownloadManager> cartoonDownLoadManager = make<ZQCartoonDownloadManager>();

    void reloadData(); // to the saved place, with what is on the device now

    // The slider counts chapters.
    int progressTotal() const override { return int(chapters.size()); }
    int progressValue() const override { return currentCartoonChapter + 1; }
    bool isAtEnd() const override;
    void gotoProgressValue(int value) override { showChapter(value - 1, 0); }

    void gotoPageWithOutline(const Ref<ZQOutline>& entry) override { showChapter(entry->outlineIndex, 0); }
    void gotoPageWithBookMark(const Ref<ZQBookMark>& mark) override;
    void gotoNextChapter() override;
    void gotoPrevChapter() override;
    void stopUsingKernel() override;

    void viewDidLoad() override;
    void didRotateFromInterfaceOrientation(UIInterfaceOrientation former) override;
    bool prefersStatusBarHidden() override { return true; } // below the order page

protected:
    void loadKernelData() override;
    void currentPageChanged() override;
    void gridViewScroll() override;

private:
    void takeNewestChapters(const QList<Ref<ZQOutline>>& newest);
    void setChapters(const QList<Ref<ZQOutline>>& rows);

    // In CartoonLoading.cpp. Of what the user asks for, only the last is done.
    void showChapter(qint64 outlineIndex, qint64 pageIndex, std::optional<double> shareAbove = {});
    void whenReadable(const Ref<ZQOutline>& chapter, const Block& show);
    void downloadChapterAndLoadPage(const Ref<ZQOutline>& chapter, const Block& show);
    AsyncTask<> prepareChapter(const Ref<ZQOutline>& chapter,
                               ChapterFetch::Price price); // fetches and counts it
    AsyncTask<> countPages(const Ref<ZQOutline>& chapter);
    void showBuyInfoForChapter(const Ref<ZQOutline>& chapter, const Block& bought);
    void showPrompt(const QString& reason, const Answer& wayOut); // in an empty strip
    void removePrompt();
    void loadBeyondEnd(PageSide side);
    void readOnInto(const Ref<ZQOutline>& next);
    void loadNeighbours();

    // The window.
    void loadingCurrentChapterWithOutline(const ZQOutline& chapter, int pageIndex,
                                          std::optional<double> shareAbove);
    int chapterAtEnd(PageSide side) const;
    void addToWindow(const ZQOutline& chapter); // if it adjoins
    void trimWindow(PageSide side);
    void setScrollMinRange();

    Ref<NewestChapters> newestChapters;
    QList<Ref<ZQOutline>> chapters; // the kernel's outlines
    int currentCartoonChapter = 0;
    int newestRequest = 0;
    Ref<ZQPromptView> prompt;
    QHash<int, AsyncTask<>> counts; // under way, by chapter
};
