#pragma once

#include "app/Reader/Marks/ZQBookmarkViewController.h"
#include "app/Reader/SidePanel/ZQReaderLeftViewController.h"

class ReaderActions;
class ReaderDrawer;
class ZQEpubContentViewController;
class ZQOutline;

// Answers the lists of the side panel, contents, bookmarks and notes, and goes to what is chosen there.
class ReaderLists : public Object,
                    public ZQReaderCategoryViewControllerDelegate,
                    public ZQBookMarkOperationDelegate {
public:
    ReaderLists(ZQEpubContentViewController& content, ReaderDrawer& drawer, ReaderActions& actions);

    void categoryViewControllerDidSelectedOutline(ZQReaderCategoryViewController*,
                                                  const Ref<ZQOutline>& outline) override;
    void shareButtonClicked() override;
    void traceButtonClicked() override;

    QString chapterNameForBookMark(const Ref<ZQBookMark>& mark) override;
    bool isChapterShowInCategoryList(int chapterIndex) override;
    void gotoPageWithBookMark(const Ref<ZQBookMark>& mark) override;
    void didDeleteBookMark(const Ref<ZQBookMark>& mark) override;

private:
    QString chapterName(int chapterIndex) const; // null when there is no such chapter, or not yet

    ZQEpubContentViewController& content;
    ReaderDrawer& drawer;
    ReaderActions& actions;
};
