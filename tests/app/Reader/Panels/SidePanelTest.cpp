/*
 * Checks the reader's side panel with its contents, bookmarks and notes, the chapter preview, the
 * pull hint and the cache of chapter lists. A SidePanel test sets up the book, calls show, then
 * taps or swipes; PanelHost writes down what the panel passes on, and marks reach the lists
 * through the database. The cache tests work on files instead.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Marks/ZQPullToAddBookMarkView.h"
#include "app/Reader/Settings/ZQReaderSettingValues.h"
#include "app/Reader/SidePanel/ZQChapterPreviewController.h"
#include "app/Reader/SidePanel/ZQReaderCategoryCell.h"
#include "app/Reader/SidePanel/ZQReaderLeftViewController.h"
#include "app/Services/OpenBooks/Marks/ZQBookMark.h"
#include "app/Services/OpenBooks/ZQChapterCacheManager.h"
#include "app/ZQFramework/Store/ZQDatabaseManager.h"
#include "platform/core/Files.h"
#include "platform/core/Sandbox.h"
#include "platform/ui/UIWindow.h"
#include "platform/ui/input/Finger.h"
#include "tests/app/support/AppTest.h"
#include "tests/app/support/Clicks.h"

#include <QFile>

namespace {
// Entries 0, 5, 10 and so on are volume headings at level 0; the rest are chapters at level 1 that
// carry their own index as number. Entry 1 starts after 7 pages, entry 2 after 14.
QList<Ref<ZQOutline>> chapters(int count) {
    QList<Ref<ZQOutline>> list;
    for (int index = 0; index < count; index++) {
        list << make<ZQOutline>();
        list.last()->text = index % 5 ? QString("第%1章 春江花月夜").arg(index) : "卷一 五言古诗";
        list.last()->level = index % 5 ? 1 : 0;
        list.last()->startPageCount = 7 * index;
    }
    return list;
}

struct PanelHost : Object,
                   ZQReaderLeftViewDelegate,
                   ZQReaderCategoryViewControllerDelegate,
                   ZQBookMarkOperationDelegate {
    QStringList heard;

    void closeLeftView() override { heard << "close"; }
    void shareButtonClicked() override { heard << "share"; }
    void categoryViewControllerDidSelectedOutline(ZQReaderCategoryViewController*,
                                                  const Ref<ZQOutline>& outline) override {
        heard << outline->text;
    }
    QString chapterNameForBookMark(const Ref<ZQBookMark>& mark) override {
        return QString("第%1章 春江花月夜").arg(mark->chapterIndex);
    }
    void gotoPageWithBookMark(const Ref<ZQBookMark>& mark) override {
        heard << QString("mark %1").arg(mark->chapterIndex);
    }
};

struct SidePanel : AppTest {
    const Ref<PanelHost> host = make<PanelHost>();
    const Ref<ZQEBook> book = make<ZQEBook>();
    const Ref<ZQReaderLeftViewController> panel = make<ZQReaderLeftViewController>();

    // Hands over book, delegates and outlines before the view enters the window; a test that needs
    // another kind of book changes it before calling.
    void show(int chapterCount) {
        book->bookId = "1900";
        book->name = "唐诗三百首";
        panel->setBook(book);
        panel->setDelegate(host);
        panel->categoryView()->setDelegate(host);
        panel->categoryView()->setOutlines(chapters(chapterCount));
        panel->bookmarkView()->setBookmarkOperationDelegate(host);
        put(Ref(panel->view()), window()->bounds());
        appear(false);
    }
    void appear(bool nightMode) {
        panel->setIsNightMode(nightMode);
        panel->setBackground(ZQReaderSettingValues::backgroundColor(0, nightMode));
        panel->viewWillAppear(false);
        settle();
    }
    void addMark(ZQBookMark::Type type, int chapter) {
        const auto mark = make<ZQBookMark>();
        mark->bookId = book->bookId;
        mark->type = type;
        mark->chapterIndex = chapter;
        // One time for all marks, so their order in a list cannot come from it.
        mark->addTime = mark->modifyTime = 1.5e9;
        mark->statusForSync = ZQBookMark::New;
        mark->text = "春江潮水连海平，海上明月共潮生。滟滟随波千万里，何处春江无月明！江流宛转绕芳甸，月照花"
                     "林皆似霰。";
        ASSERT_TRUE(ZQDatabaseManager::insertModelWithObject(*mark));
    }
};

using ChapterPreview = AppTest;
using ChapterCache = AppTest;
}

TEST_F(SidePanel, ShowsTheCurrentChapterAndHandsTapsOn) {
    show(60);
    auto* contents = panel->categoryView();
    contents->setCurChapterIndex(31);
    draw("panels-contents");
    appear(true);
    draw("panels-contents-night");
    UITableViewCell* current = contents->tableView->cellForRow({0, 31});
    ASSERT_TRUE(current);
    EXPECT_EQ(current->textLabel()->textColor(), ZQReaderSettingValues::chosenColor());
    EXPECT_EQ(contents->tableView->cellForRow({0, 32})->textLabel()->textColor(), QColor(Qt::white));

    tap(current);
    tap(contents->shareButton.get());
    tap(panel->backButton.get());
    EXPECT_EQ(host->heard, QStringList({"第31章 春江花月夜", "share", "close"}));
}

TEST_F(SidePanel, SaysWhenAnImportedBookHasNoContentsYet) {
    book->imported = 1;
    show(0);
    auto* contents = panel->categoryView();
    EXPECT_FALSE(contents->emptyTipLabel->isHidden());
    // For an imported book the share button is not made, and the trace button takes the whole
    // width.
    EXPECT_FALSE(contents->shareButton);
    EXPECT_EQ(contents->traceButton->width(), contents->view()->width());
    contents->setOutlines(chapters(2));
    contents->refreshData();
    EXPECT_TRUE(contents->emptyTipLabel->isHidden());
    EXPECT_FALSE(contents->tableView->isHidden());
}

TEST_F(SidePanel, AComicHasNoNotes) {
    book->ycCartoonState = 2;
    book->type = ZQEBook::SerialByChapter;
    show(3);
    EXPECT_FALSE(panel->noteView());
    // Two tabs share the 375 points, 187.5 each, as the notes tab is left out.
    EXPECT_EQ(panel->topButtons.last()->frame(), QRectF(187.5, 0, 187.5, 45));
    EXPECT_EQ(panel->categoryView()->shareButton->title(), "下载管理");
}

TEST_F(SidePanel, TabsAndSwipesLeadToTheMarks) {
    show(3);
    tap(panel->topButtons[2].get());
    EXPECT_EQ(panel->selectedViewController(), panel->noteView());
    EXPECT_FALSE(panel->noteView()->emptyView->isHidden());
    draw("panels-notes-empty");

    // Chapter 9 is saved before 2, yet the list shows 2 first, so the second cell below leads to
    // mark 9.
    addMark(ZQBookMark::Bookmark, 9);
    addMark(ZQBookMark::Bookmark, 2);
    addMark(ZQBookMark::Note, 1);
    // A swipe to the right leads from the notes to the tab on their left, which has to find the
    // rows saved since the panel was shown.
    Finger::drag({40, 400}, {330, 400});
    draw("panels-bookmarks");
    appear(true);
    draw("panels-bookmarks-night");
    EXPECT_TRUE(panel->topButtons[1]->isSelected());
    EXPECT_FALSE(panel->topButtons[2]->isSelected());
    const auto cells = panel->bookmarkView()->tableView->visibleCells();
    ASSERT_EQ(cells.size(), 2);
    // Each chapter with a bookmark has a section of its own; the note is not among them.
    EXPECT_EQ(panel->bookmarkView()->tableView->numberOfSections(), 2);
    see("第2章 春江花月夜");
    tap(cells[1]);
    EXPECT_EQ(host->heard, QStringList{"mark 9"});

    tap(panel->topButtons[0].get());
    EXPECT_EQ(clickedActions(), QStringList({"delNoteInListing", "delLableInListing"}));
}

TEST_F(SidePanel, ALongPressOffersToGoToAMarkAndToDeleteIt) {
    show(3);
    addMark(ZQBookMark::Bookmark, 1);
    addMark(ZQBookMark::Bookmark, 2);
    tap(panel->topButtons[1].get());
    // The marks stand in the order of their chapters, so at(1) is the one of chapter 2.
    longPress(the("春江潮水").at(1));
    dontSee("分享");
    tap("转到");
    EXPECT_EQ(host->heard, QStringList{"mark 2"});

    longPress(the("春江潮水").at(0));
    tap("删除");
    dontSee("第1章 春江花月夜");
    longPress("春江潮水");
    tap("删除");
    see("您还没有添加书签");
    // Marks that were still New leave no row behind, not even one with the status Deleted.
    EXPECT_EQ(ZQDatabaseManager::getUsingDBHelper().rowCount<ZQBookMark>(), 0);
}

TEST_F(SidePanel, ThePullHintSaysWhatAReleaseWouldDo) {
    UIScrollView* page = put(make<UIScrollView>(), window()->bounds());
    page->setBackgroundColor(Qt::darkGray);
    const auto strip = ZQPullToAddBookMarkView::addToScrollView(*page, false);
    page->setContentOffset({0, -30});
    EXPECT_EQ(strip->titleLabel->text(), "向下拖拽添加书签");
    strip->hasBookMark = true;
    // At 30 points the hint asks to pull on, at 70 to let go; hasBookMark turns adding into
    // deleting.
    page->setContentOffset({0, -70});
    see("抬起手指删除书签");
    EXPECT_EQ(onScreen(strip.get()).top(), 0);
    draw("panels-pull-hint");
}

// Outline 1 starts after 7 pages, so a Bought or Monthly book whose part exists shows 8. The
// serials show no page: a free part that does not exist says that it is free, and isTimeFree wins
// over isFree. A Trial part that does not exist is locked, and so is a serial's that is not free.
TEST_F(SidePanel, ALineOfTheContentsTellsItsPageOrItsPrice) {
    const struct {
        ZQEBook::Type type;
        const char* chapterId;
        bool isExist, isFree, isTimeFree;
        const char* detail;
        bool isLocked;
    } cases[] = {
        {ZQEBook::Bought, "", true, false, false, "8", false},
        {ZQEBook::Monthly, "1", true, true, false, "8", false},
        {ZQEBook::Bought, "", false, false, false, "", false},
        {ZQEBook::Trial, "", false, false, false, "", true},
        {ZQEBook::SerialByChapter, "1", true, false, false, "", true},
        {ZQEBook::SerialByChapter, "1", false, true, false, "免费", false},
        {ZQEBook::WholeSerial, "1", false, true, true, "限免", false},
        {ZQEBook::WholeSerial, "", true, true, false, "", false},
    };
    // One cell and one outline serve all cases, so a text or lock left over from the case before
    // would show.
    const auto cell = make<ZQReaderCategoryCell>();
    const auto outline = chapters(2).last();
    for (const auto& line : cases) {
        // The difference of the addresses is the row's index; it works because line is a reference
        // into the table.
        SCOPED_TRACE(&line - cases);
        book->type = line.type;
        outline->chapterId = line.chapterId;
        outline->isExist = line.isExist;
        outline->isFree = line.isFree;
        outline->isTimeFree = line.isTimeFree;
        cell->show(*outline, *book, false, false);
        EXPECT_EQ(cell->detailTextLabel()->text(), line.detail);
        EXPECT_EQ(!cell->lockIcon()->isHidden(), line.isLocked);
    }
}

TEST_F(ChapterPreview, KeepsTheTargetInTheMiddleAndToTheLeft) {
    const auto preview = make<ZQChapterPreviewController>();
    preview->chapters = chapters(20);
    put(Ref(preview->view()), {0, 447, 375, 105});
    preview->curPageNumLabel->setText("88/140");
    // Chapter n sits in row n + 1, and the 105 points of the view hold three rows of 35. For 12
    // the offset is 420, so rows 12 to 14 show and row 13, with chapter 12, is in the middle. Both
    // 20 and -2 lie outside and lead to the last chapter, 19.
    for (const auto& [asked, target] : {std::pair{0, 0}, {1, 1}, {19, 19}, {20, 19}, {-2, 19}, {12, 12}}) {
        preview->setCurSelectedIndex(asked, true);
        settle();
        EXPECT_EQ(preview->tableView->contentOffset().y(), 35 * target);
        UITableViewCell* cell = preview->tableView->cellForRow({0, target + 1});
        ASSERT_TRUE(cell);
        EXPECT_EQ(cell->textLabel()->text(), preview->chapters[target]->text);
        EXPECT_EQ(cell->textLabel()->x() + 10, preview->tableView->cellForRow({0, target})->textLabel()->x());
    }
    draw("panels-preview");
    // An offset one row above the start brings row 0, which stands before the first chapter, to
    // the middle; chapter 0 in row 1 is then indented as a neighbour.
    preview->setCurSelectedIndex(ZQChapterPreviewController::BeforeFirst);
    settle();
    EXPECT_EQ(preview->tableView->contentOffset().y(), -35);
    EXPECT_EQ(preview->tableView->cellForRow({0, 1})->indentationLevel(), 1);
}

TEST_F(ChapterCache, HoldsOnlyForTheFileThatItWasMadeFrom) {
    using namespace ZQChapterCacheManager;
    const QString text = Sandbox::home() + "/三国.txt";
    const auto write = [&](const QByteArray& content, qint64 time) {
        QFile file(text);
        // Flushed before the time is set, since a write on closing would change it again.
        ASSERT_TRUE(file.open(QIODevice::WriteOnly) && file.write(content) && file.flush());
        file.setFileTime(QDateTime::fromSecsSinceEpoch(time), QFile::FileModificationTime);
    };
    write("first", 1000);
    const auto list = chapters(3);
    // Beyond 32 bits, which end at 4,294,967,295, so the offset must be stored wider.
    list[2]->endByte = 5'000'000'000;
    ASSERT_TRUE(cacheChapterList(list, "三国.txt", text));
    // An empty list is refused and leaves the one stored before in place.
    EXPECT_FALSE(cacheChapterList({}, "三国.txt", text));
    const auto cached = cachedChapterListForBook("三国.txt", text);
    ASSERT_EQ(cached.size(), 3);
    EXPECT_EQ(cached[2]->archive(), list[2]->archive());

    // "other" is as long as "first", so just the time differs; "longer" keeps the time 1000 and
    // differs in length. Either is enough to discard the cached list.
    for (const auto& [content, time] : {std::pair{"other", 2000}, {"longer", 1000}}) {
        write(content, time);
        EXPECT_TRUE(cachedChapterListForBook("三国.txt", text).isEmpty());
    }
    removeCachedChapterListForBook("三国.txt");
    EXPECT_FALSE(hasCachedChapterListForBook("三国.txt"));
}

TEST_F(ChapterCache, TakesNoPathForAnIdAndNoHalfFileForAList) {
    using namespace ZQChapterCacheManager;
    const QString outside = Sandbox::library() + "/precious";
    Files::writeAtomically(outside, "precious");
    // An id becomes part of a file path, so one that is empty, is ".." or has a slash in it must
    // not be used for storing, finding or removing; the file outside has to come through
    // unchanged.
    for (const QString id : {"../precious", "..", "", "a/b"}) {
        EXPECT_FALSE(cacheChapterList(chapters(1), id));
        EXPECT_FALSE(hasCachedChapterListForBook(id));
        removeCachedChapterListForBook(id);
    }
    EXPECT_EQ(Files::read(outside), "precious");

    ASSERT_TRUE(cacheChapterList(chapters(9), "1900"));
    EXPECT_EQ(cachedChapterListForBook("1900").size(), 9);
    // A file cut off at 700 bytes has to give no list at all, not the chapters before the cut.
    QFile::resize(cachePathForBook("1900"), 700);
    EXPECT_TRUE(cachedChapterListForBook("1900").isEmpty());
}
