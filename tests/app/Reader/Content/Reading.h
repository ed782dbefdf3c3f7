/*
 * Opens a book in a window and moves through its pages on a test's behalf. A test calls read(),
 * which writes the file, builds a new content controller around it, gives it a style and goes to
 * the start; turn() and goTo() then move and let things settle. What the controller reports
 * collects in the listener, while the small accessors tell what is on the screen and what was
 * stored as the reading position. They look straight into the controller, so load() or read() has
 * to come before them.
 */
#pragma once

#include "app/Reader/Content/ZQEpubContentViewController.h"
#include "app/Services/OpenBooks/Marks/ZQBookMarkDatabaseManager.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/animation/AnimationClock.h"
#include "platform/ui/components/ProgressHUD.h"
#include "tests/app/Reader/Kernel/Books.h"

// What the reading screen would hear.
struct ContentListener : QObject, ZQReaderContentViewDelegate {
    // Kept in the order of the calls and not cleared by load(), so a second book adds to the
    // events of the first.
    QStringList events;
    bool hasBookmark = false;

    void didScrollToPageView(UIView*) override { events << "page"; }
    void curPageBookmarkStateChanged(bool has) override { hasBookmark = has; }
    void hasReachedFirst() override { events << "first"; }
    void hasReachedLast() override { events << "last"; }
    void willCaculateTotalPage() override { events << "counting"; }
    void didCaculateTotalPage() override { events << "counted"; }
};

// A book's pages in a window, without the reading screen around them.
struct Reading : Books {
    using Place = std::pair<int, int>; // a chapter, and a page or an element of it

    // The same record and id serve each load(), so a position stored under the id can be looked up
    // after the book is left.
    Ref<ZQReadBook> book = make<ZQReadBook>();
    ContentListener listener;
    Ref<ZQEpubContentViewController> content;

    Reading() {
        AnimationClock::shared().setFinishesAtOnce(true);
        book->bookId = "1900";
        book->name = "The book";
        book->type = ZQEBook::Bought;
    }
    // Takes the view out of the window while the listener and the book still exist, since members
    // are destroyed after this body.
    ~Reading() override { leave(); }

    // A short first file, and two long ones. The contents also name a place inside the second, and a file
    // that isn't there.
    static std::string epub(int length = 40) {
        std::string contents;
        for (const auto& [title, target] : {std::pair("One", "one.xhtml"),
                                            {"Middle", "one.xhtml#middle"},
                                            {"Two", "two.xhtml"},
                                            {"Missing", "missing.xhtml"}})
            contents += std::string("<navPoint><navLabel><text>") + title +
                        "</text></navLabel><content src='" + target + "'/></navPoint>";
        // The file of the title has no entry in the contents. So chapter(0) is the title and
        // chapter(1) is one.xhtml, while entry(0) is already "One".
        return engine::test::EpubBuilder()
            .page("title.xhtml", "<p>Title</p>")
            .page("one.xhtml", paragraphs(length) + "<h1 id='middle'>Middle</h1>" + paragraphs(length))
            .page("two.xhtml", paragraphs(length))
            .navigation(contents)
            .archive();
    }
    // Has no markup, so the three heading lines are all that can tell where a chapter begins.
    static std::string text() {
        std::string text;
        for (const char* title : {"第一章 春", "第二章 夏", "第三章 秋"}) {
            text += std::string(title) + '\n';
            for (int i = 0; i < 80; ++i)
                text += "白日依山尽，黄河入海流。欲穷千里目，更上一层楼。\n";
        }
        return text;
    }

    // Book and delegate are set before the view is asked for and laid out, so whatever it does on
    // entering the window finds them. Neither style nor place is chosen here; read() adds both.
    void load(const std::string& name, const std::string& file) {
        leave();
        book->filePath = write(name, file);
        content = make<ZQEpubContentViewController>();
        content->readBook = book;
        content->contentDelegate = &listener;
        content->view()->setFrame(window()->bounds());
        window()->addSubview(content->view());
        window()->layoutIfNeeded();
    }
    void read(const std::string& name = "book.epub", const std::string& file = epub()) {
        load(name, file);
        content->setPageStyle(styleWithCharacters(20));
        content->gotoProgress(0);
        settle();
    }
    // Does nothing when no book is open, which lets both load() and the destructor call it.
    void leave() {
        if (content) content->view()->removeFromSuperview();
        content = nullptr;
    }

    void turn(PageSide side) {
        side == NextSide ? content->scrollToNextPage(false) : content->scrollToPreviousPage(false);
        settle();
    }
    void goTo(int number) {
        content->gotoPageNumber(number);
        settle();
    }

    ZQPageView& view() const { return *content->currentPageView(); }
    ZQBookPage& page() const { return *view().page(); }
    // The second number is a page here but an element in firstElement() and saved(), so a saved
    // place compares with firstElement().
    Place shown() const { return {page().outline->outlineIndex, page().pageNumber}; }
    Place firstElement() const { return {page().outline->outlineIndex, page().startElementIndex}; }
    Place saved() const {
        const auto position = ZQBookMarkDatabaseManager::curReadBookmarkForBook(book->bookId);
        // (-1, -1) stands for no stored position, since no chapter has that index.
        return position ? Place(position->chapterIndex, position->elementStartIndex) : Place(-1, -1);
    }
    int number() const { return content->pageNumForPageView(content->contentView()->curContentPageView()); }
    // Counts files in their order in the book, while entry() counts lines of the contents.
    Ref<ZQOutline> chapter(int index) const { return content->kernel()->outlines()[index]; }
    Ref<ZQOutline> entry(int index) const { return content->kernel()->chapters()[index]; }
    Ref<ZQBookMark> mark(Place place) const {
        return ZQBookMark::curReadBookmarkWithBookID(book->bookId, place.first, place.second);
    }
    // Title and details are joined with nothing between them; a null string means that no message
    // is shown.
    QString message() const {
        const auto hud = ProgressHUD::latestIn(content->view());
        return hud ? hud->label()->text() + hud->detailsLabel()->text() : QString();
    }
};
