/*
 * Declares the object that stands between the side panel's lists and the comic's page strip. It
 * keeps no list data of its own: answers are looked up in the strip's kernel at each call, so they
 * follow whatever that holds at the time.
 */
#pragma once

#include "app/Reader/Cartoon/ZQCartoonContentViewController.h"
#include "app/Reader/Shell/ReaderDrawer.h"

// Answers the contents and the bookmarks in a comic's side panel, and goes to what is chosen there.
class CartoonLists : public Object,
                     public ZQReaderCategoryViewControllerDelegate,
                     public ZQBookMarkOperationDelegate {
public:
    CartoonLists(ZQCartoonContentViewController& content, ReaderDrawer& drawer);

    // This block and the next are called without a test for an empty one, so both have to be set
    // before the panel is used.
    Block footButtonClicked; // below the contents
    Block bookmarksChanged;

    void categoryViewControllerDidSelectedOutline(ZQReaderCategoryViewController*,
                                                  const Ref<ZQOutline>& outline) override;
    void shareButtonClicked() override { footButtonClicked(); }

    QString chapterNameForBookMark(const Ref<ZQBookMark>& mark) override;
    int pageNumForBookMark(const Ref<ZQBookMark>& mark) override;
    bool isChapterShowInCategoryList(int chapterIndex) override;
    void gotoPageWithBookMark(const Ref<ZQBookMark>& mark) override;
    void didDeleteBookMark(const Ref<ZQBookMark>& mark) override;

private:
    // A position without a file gives null, which callers have to test.
    Ref<ZQOutline> fileAt(qint64 position) const { return content.kernel->outlines().value(position); }

    // Both are plain references, so this object must not outlive the strip or the drawer.
    ZQCartoonContentViewController& content;
    ReaderDrawer& drawer;
};
