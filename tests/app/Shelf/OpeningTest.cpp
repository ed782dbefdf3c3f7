/*
 * Books get into a reader here from a tap, a file handed over from outside, a shortcut or the last
 * session. An opening may still be under way when its call returns, so tests wait until reader()
 * gives something and then settle. Much of this is about requests that overlap: which one wins,
 * that one reader stays on the stack, and that a failed opening leaves rows, files and pages as
 * they were. The PlanBooks tests open nothing and ask PlanRight for its verdict on prepared rows.
 */
#include "app/Common/UserInfo.h"
#include "app/Common/ZQBSUserDefaults.h"
#include "app/Common/ZQGlobal.h"
#include "app/Services/OpenBooks/CrashNote.h"
#include "app/Services/Plans/ZQReaderPlanManager.h"
#include "app/Services/Reading/OpenBook.h"
#include "app/Services/Reading/PlanRight.h"
#include "app/Start/Shortcuts.h"
#include "app/ZQFramework/Network/ServersTime.h"
#include "platform/core/Bundle.h"
#include "platform/core/NotificationCenter.h"
#include "platform/core/Now.h"
#include "platform/core/UserDefaults.h"
#include "tests/app/Shelf/ShelfTab.h"

namespace {
struct Opening : ShelfTab {
    // Null as well when a reader exists but another page has been pushed over it.
    static ZQBaseReaderViewController* reader() {
        return qobject_cast<ZQBaseReaderViewController*>(navigation()->topViewController());
    }
    // Needs a reader on top. The final settle lets the work that follows closing finish before a
    // test looks at rows or the shelf.
    static void close() {
        reader()->close();
        EXPECT_TRUE(waitUntil([] { return !reader(); }));
        settle();
    }
    // The id of the book that opens.
    QString handOver(const QString& path) {
        // A file that is already open gets a new reader too, so the wait is for a different one.
        // With a plain pointer, a new reader at the old one's address would look like no change;
        // QPointer is null by then.
        const QPointer<UIViewController> before = reader();
        if (!UIApplication::sharedApplication().delegate()->openURL(QUrl::fromLocalFile(path), {}))
            return "refused";
        if (!waitUntil([&] { return reader() && reader() != before; })) return "not opened";
        settle();
        return reader()->book->bookId;
    }
};
}

TEST_F(Opening, ATapOpensABookWhichThenLiesFirst) {
    imported("a.txt");
    page().reloadBooks();
    ASSERT_EQ(shown().value(1), "唐诗三百首 未读");
    Finger finger;
    finger.press(cell(1)->convertPointToView({40, 40}, nullptr));
    // Arrives between press and lift. The tap must still open the book that was pressed.
    NotificationCenter::shared().post("TouristLoginFinish");
    finger.lift();
    ASSERT_TRUE(waitUntil([] { return reader(); }));
    settle();
    EXPECT_EQ(reader()->book->filePath, inStoreFolder("tang-poems.epub"));
    EXPECT_EQ(UserDefaults::standard().string("bookShelfLastReadBookIDKey"), "tang300");

    close();
    // The book has moved from the second place to the first, and 未读 has given way to a percentage.
    EXPECT_TRUE(shown().value(0).startsWith("唐诗三百首") && shown().value(0).endsWith('%'));
    EXPECT_FALSE(navigation()->isNavigationBarHidden());
}

TEST_F(Opening, ABookThatIsReadWhileThePhonesClockIsBehindLiesFirst) {
    const QDateTime now = QDateTime::currentDateTime();
    setNow(now.addSecs(-3600));
    imported("other.txt", "other");
    // other.txt was shelved one hour before now, and the phone now claims to be a whole day back.
    // By that clock a.txt would be read 23 hours before other.txt came and would lie behind it.
    // The server's time puts this right.
    setNow(now.addDays(-1));
    noteServersTime(now.toMSecsSinceEpoch() + 50); // the answer took its time
    handOver(written(outside.filePath("a.txt")));
    close();
    EXPECT_EQ(ids().value(0), "a.txt");
}

TEST_F(Opening, ABookFromOutsideOpensInPlaceOfTheLastOne) {
    handOver(written(outside.filePath("last.txt")));
    close();
    // Together these settings describe a session that ended during reading, in which case
    // reopenLastBook has last.txt to bring back.
    ZQBSUserDefaults::setWhereToGoSettingLastReadBook();
    ZQGlobal::setIsReading(true); // when the application ended
    ZQGlobal::setIsBookOpeningNormal(true);
    const QUrl other = QUrl::fromLocalFile(written(outside.filePath("other.txt"), "another one"));
    // Handed over first, the file must win against the reopening that follows.
    UIApplication::sharedApplication().delegate()->openURL(other, {});
    reopenLastBook(); // as the first page does a moment later
    ASSERT_TRUE(waitUntil([] { return reader(); }));
    settle();
    EXPECT_EQ(reader()->book->bookId, "other.txt");
}

TEST_F(Opening, ALateAnswerDoesNothingOnAnotherPage) {
    signInAs(standin::People::zhou); // who is no member
    const auto book = ZQEBook::buildEbook();
    book->bookId = "of a member";
    book->type = ZQEBook::Monthly;
    book->monthlyPaymentType = 1;
    book->downloadState = ZQEBook::Downloaded;
    book->userId = UserInfo::sharedInstance().userPubId;
    openBook(book, navigation());
    // Covers the page before the answer about the membership is there. Ten seconds later, the
    // message must not have appeared over the wrong page.
    navigation()->pushViewController(make<UIViewController>(), false);
    pass(10);
    dontSee("您购买的频道包月已到期");
    // The counter-check: on its own page the same call does give the message, so the silence
    // before was not due to the book.
    goBack();
    openBook(book, navigation());
    see("您购买的频道包月已到期");
}

TEST_F(Opening, AFileIsCopiedOnceAndOneReaderStays) {
    const QString file = written(outside.filePath("a #1.txt"), "one story");
    EXPECT_EQ(handOver(file), "a #1.txt");
    // The file is copied, not moved, since it belongs to another application.
    EXPECT_TRUE(QFileInfo::exists(file));
    EXPECT_EQ(reader()->book->importMode, ZQEBook::FromOtherApplication);

    // Set on the open book alone. It has to survive the new reader, or changes not yet saved would
    // be lost.
    reader()->book->desc = "not saved yet";
    EXPECT_EQ(handOver(file), "a #1.txt");
    EXPECT_EQ(reader()->book->desc, "not saved yet");

    // "one story" and "two story" are both nine bytes long, so neither name nor size tells them
    // apart. The content does, and the second becomes a book of its own.
    EXPECT_EQ(handOver(written(file, "two story")), "a #1-1.txt");
    // The file of a book that is on the shelf from the start leads to that book and adds no row.
    EXPECT_EQ(handOver(Bundle::pathForResource("tang-poems.epub")), "tang300");
    EXPECT_EQ(handOver(written(outside.filePath("a.doc"), "one story")), "refused");
    // tang300, a #1.txt and a #1-1.txt.
    EXPECT_EQ(ids().size(), 3);
    // The first page and a single reader, after four openings.
    EXPECT_EQ(navigation()->viewControllers().size(), 2);
}

TEST_F(Opening, OfFilesThatComeTogetherEachIsShelvedOnceAndTheLastOneOpens) {
    const QString file = written(outside.filePath("a.txt"), "one story");
    const QString last = written(outside.filePath("b.txt"), "two story");
    // Nothing waits between the calls, so the second a.txt may come before the first has a row.
    // Looking at the shelf alone could then make an a-1.txt.
    for (const QString& path : {file, file, last})
        UIApplication::sharedApplication().delegate()->openURL(QUrl::fromLocalFile(path), {});
    ASSERT_TRUE(waitUntil([] { return reader(); }));
    settle();
    EXPECT_EQ(reader()->book->bookId, "b.txt");
    EXPECT_TRUE(ids().contains("a.txt"));
    EXPECT_FALSE(ids().contains("a-1.txt"));
}

TEST_F(Opening, ABookFromOutsideOpensThoughTheOneBeforeItHasJustCome) {
    const Ref<ZQEBook> last = imported("b.txt", "two story");
    const QUrl first = QUrl::fromLocalFile(written(outside.filePath("a.txt"), "one story"));
    UIApplication::sharedApplication().delegate()->openURL(first, {});
    pass(0.05); // its reader is about to come
    // b.txt was asked for later but takes half a second to come, while the reader for a.txt is
    // nearly there. a.txt shows first, then b.txt replaces it and adds no second reader.
    openHandedOverBook("b.txt", AsyncTask<>::delay(0.5).then(nullptr, [=](Nothing) { return last; }));
    ASSERT_TRUE(waitUntil([] { return reader(); }));
    EXPECT_EQ(reader()->book->bookId, "a.txt");
    pass(2);
    EXPECT_EQ(reader()->book->bookId, "b.txt");
    EXPECT_EQ(navigation()->viewControllers().size(), 2);
}

TEST_F(Opening, AFileThatComesAgainOpensAtItsPlace) {
    const QString file =
        written(outside.filePath("a.txt"), QByteArray("A line of the story.\n").repeated(500));
    handOver(file);
    for (int page = 1; page <= 3; ++page) {
        press(Qt::Key_Right);
        ASSERT_TRUE(waitUntil([&] { return reader()->book->currentPageNo == page; }));
        settle();
    }
    // Comes while the first reader is still open on page 3, so the place has to carry over without
    // that reader having been closed by the user.
    handOver(file);
    EXPECT_TRUE(waitUntil([] { return reader()->book->currentPageNo == 3; }));
    EXPECT_TRUE(navigation()->isNavigationBarHidden());
    close();
    EXPECT_GT(ZQShelfInterface::eBookFromShelf("a.txt")->readProgress, 0);
}

TEST_F(Opening, AFileThatCantBeReadChangesNothing) {
    handOver(written(outside.filePath("a.txt")));
    const UIViewController* open = reader();
    const auto over = make<UIViewController>();
    // A page over the reader. A file that opens would close it, but one that can't be read must
    // leave it there.
    reader()->presentViewController(over, false);
    const QStringList before = ids();
    for (const QString name : {"torn.epub", "torn.pdf", "empty.txt"}) {
        const QString file = written(outside.filePath(name), name.startsWith("torn") ? "torn" : "");
        openFromOutside(file);
        see("文件已损坏，无法打开");
        // A refused format is told by the HUD, and so doesn't disturb the message that is still
        // up.
        EXPECT_EQ(handOver(written(outside.filePath("a.doc"))), "refused");
        EXPECT_EQ(hud(), "只能打开 EPUB、PDF 和 TXT 格式的图书");
        tap("确定");
        dontSee("文件已损坏，无法打开");
        EXPECT_EQ(reader(), open);
        EXPECT_EQ(open->presentedViewController(), over.get());
        EXPECT_EQ(ids(), before);
        for (const QString& folder :
             {ZQSandbox::importedEpubBooksDirectory(), ZQSandbox::importedPDFBooksDirectory(),
              ZQSandbox::importedTxtBooksDirectory()})
            EXPECT_FALSE(QFileInfo::exists(folder + '/' + name));
        EXPECT_TRUE(QFileInfo::exists(file));
    }
}

TEST_F(Opening, ABookThatHasEndedTheApplicationOpensOnlyWhenAsked) {
    const Ref<ZQEBook> book = imported("a.pdf", pdf("1 0 0"));
    const QString file = ZQSandbox::importedPDFBooksDirectory() + "/a.pdf";
    // The note lives as long as this object. Reading the notes of the last run while it's there
    // gives the same picture as an application that ended in the middle of the book.
    const auto ended = std::make_unique<CrashNote>(file); // while something read it
    CrashNote::readThoseOfLastRun();

    openBook(book, navigation());
    see("仍要打开这本书吗？");
    tap("取消");
    EXPECT_FALSE(reader());
    openBook(book, navigation());
    tap("打开");
    EXPECT_TRUE(waitUntil([] { return reader(); }));
    // Opening on request clears the mark, so the question isn't put again after a successful
    // opening.
    EXPECT_FALSE(CrashNote::isLeftFor(file));

    // The user may end the application while something reads the book.
    NotificationCenter::shared().post(UIApplicationWillTerminateNotification);
    // A note that outlived the orderly end would be taken for a crash here, and the next opening
    // would ask for no reason.
    CrashNote::readThoseOfLastRun();
    EXPECT_FALSE(CrashNote::isLeftFor(file));
    close(); // the search for leaks can't follow what a drawn page of the library holds
}

TEST_F(Opening, ABookThatTakesItsTimeOpensOnceAndOnlyWhereItWasAskedFor) {
    const Ref<ZQEBook> book = imported("a.txt", "A story.");
    openBook(book, &page());
    // Repeats the request while the first is pending; one reader comes of both.
    openBook(book, &page());
    ASSERT_TRUE(waitUntil([] { return reader(); }));
    settle();
    EXPECT_EQ(navigation()->viewControllers().size(), 2);
    close();

    openBook(book, &page());
    const auto next = make<UIViewController>();
    // The book was asked for on a page that is no longer on top when it's ready, so it's dropped.
    navigation()->pushViewController(next, false);
    settle();
    EXPECT_EQ(navigation()->topViewController(), next.get());

    goBack();
    openBook(book, &page());
    navigation()->pushViewController(next, false);
    // The same book, but from another page. It must not be taken for a repetition of the pending
    // request, which will itself be dropped.
    openBook(book, next.get()); // before the first one has come
    EXPECT_TRUE(waitUntil([] { return reader(); }));
}

TEST_F(Opening, ABookThatWasReadStaysThoughItsFileBreaks) {
    handOver(written(outside.filePath("a.txt"), "A story."));
    const QString copy = reader()->book->filePath;
    close();
    // Empties the library's own copy. A fresh import with this content would leave no row, but a
    // book that was shelved keeps its row and gets only the message.
    written(copy, "");
    openBook(ZQShelfInterface::eBookFromShelf("a.txt"), navigation());
    see("文件已损坏，无法打开");
    tap("确定");
    EXPECT_TRUE(ids().contains("a.txt"));
}

TEST_F(Opening, AFileClosesWhatLiesOverThePage) {
    const auto lower = make<UIViewController>(), upper = make<UIViewController>();
    page().presentViewController(lower, false);
    lower->presentViewController(upper, false);
    EXPECT_EQ(handOver(written(outside.filePath("a.txt"))), "a.txt");
    // visibleViewController looks through presented pages as well, so this holds only if both are
    // gone.
    EXPECT_EQ(navigation()->visibleViewController(), reader());
}

TEST_F(Opening, TheShortcutOpensTheBookReadLast) {
    handOver(written(outside.filePath("a.txt")));
    close();
    // Shelved later but never read, so the shortcut must pass it over.
    imported("b.txt");
    Shortcuts::handleShortcutItem("1");
    ASSERT_TRUE(waitUntil([] { return reader(); }));
    EXPECT_EQ(reader()->book->bookId, "a.txt");
}

TEST_F(Opening, TheShortcutOffersABookWhoseMembershipHasEnded) {
    const auto book = storeBook("7", ZQEBook::Monthly);
    book->monthlyPaymentType = 1;
    book->monthlyPaymentEndTime = -1;
    book->userId = UserInfo::sharedInstance().userPubId;
    // Makes this the book read last, the one that the shortcut picks.
    book->lastReadTime = secondsSince1970();
    shelve(book);
    Shortcuts::handleShortcutItem("1");
    see("您购买的频道包月已到期");
    EXPECT_FALSE(reader());
}

TEST_F(Opening, TheSignInShortcutClosesTheReader) {
    const QString file = written(outside.filePath("a.txt"));
    for (const bool isCovered : {false, true}) {
        handOver(file);
        ASSERT_TRUE(UIApplication::sharedApplication().isStatusBarHidden());
        const QPointer<UIViewController> open = reader();
        if (isCovered) open->presentViewController(make<UIViewController>(), false);

        Shortcuts::handleShortcutItem("3");
        // The QPointer becomes null only when the reader is deleted. Leaving the stack is not
        // enough.
        ASSERT_TRUE(waitUntil([&] { return !open; }));
        EXPECT_FALSE(navigation()->presentedViewController());
        // The reader had hidden both bars, and closing it this way has to bring them back too.
        EXPECT_FALSE(navigation()->isNavigationBarHidden());
        EXPECT_FALSE(UIApplication::sharedApplication().isStatusBarHidden());
    }
}

TEST_F(Opening, ASerialGetsItsFolderAndTheCallerHearsOfTheEnd) {
    int dismissals = 0;
    openBook(
        shelve(storeBook("5", ZQEBook::SerialByChapter)), &page(), [&] { ++dismissals; }, 2);
    ASSERT_TRUE(reader());
    EXPECT_TRUE(QFileInfo(inStoreFolder("5")).isDir());
    EXPECT_EQ(reader()->from, 2);
    // The callback runs once, at closing, and not when the reader appears.
    close();
    EXPECT_EQ(dismissals, 1);
}

using PlanBooks = Shelf;

TEST_F(PlanBooks, OpenWhileThePlanOrALoanLasts) {
    // Every loan in the table starts at second 1 of 1970. One of 60 seconds ended at second 61;
    // one of 1e10 lasts until the year 2286.
    const double longLoan = 1e10, pastLoan = 60;
    // A running loan on a bought book makes up for an ended plan, but not for a plan that isn't
    // the user's. A borrowed book with a running loan needs no plan at all. Full authority helps a
    // bought book, yet not a monthly one. Trials and serials by chapter can be read in each case
    // listed.
    const struct {
        int type;
        double loan;
        int status;
        bool isFullyOwned, isInUsersPlans;
        PlanRight::Verdict right;
    } cases[]{
        {ZQEBook::Bought, 0, 1, false, true, PlanRight::MayRead},
        {ZQEBook::Bought, 0, 2, false, true, PlanRight::PlanHasEnded},
        {ZQEBook::Trial, 0, 2, false, true, PlanRight::MayRead},
        {ZQEBook::Bought, 0, 2, true, false, PlanRight::MayRead},
        {ZQEBook::Bought, longLoan, 2, false, true, PlanRight::MayRead},
        {ZQEBook::Bought, longLoan, 1, false, false, PlanRight::PlanNotBought},
        {ZQEBook::Trial, 0, 1, false, false, PlanRight::MayRead},
        {ZQEBook::SerialByChapter, 0, 2, false, true, PlanRight::MayRead},
        {ZQEBook::WholeSerial, 0, 2, false, true, PlanRight::PlanHasEnded},
        {ZQEBook::Borrowed, longLoan, 1, false, false, PlanRight::MayRead},
        {ZQEBook::Borrowed, pastLoan, 2, false, true, PlanRight::PlanHasEnded},
        {ZQEBook::Monthly, 0, 1, true, true, PlanRight::MayRead},
        {ZQEBook::Monthly, 0, 2, true, true, PlanRight::PlanHasEnded},
    };
    for (const auto& test : cases) {
        // The index of the case serves as the id, so each gets its own row, and it names the case
        // when a check fails.
        const QString id = QString::number(&test - cases);
        const auto book = storeBook(id, test.type);
        book->borrowCreateTime = 1;
        book->borrowDuration = test.loan;
        const auto training = make<ZQTrainingReadProgress>();
        training->trainingStatus = test.status;
        training->hasFullAuthority = test.isFullyOwned;
        EXPECT_EQ(PlanRight::verdictInTraining(*shelve(book), *training, test.isInUsersPlans), test.right)
            << &test - cases;
    }
}

TEST_F(PlanBooks, OnLoanOpenAgainOnceTheClockIsRight) {
    const QDateTime now = QDateTime::currentDateTime();
    const auto book = storeBook("1", ZQEBook::Borrowed);
    book->borrowCreateTime = double(now.toSecsSinceEpoch());
    book->borrowDuration = 86400;
    shelve(book);
    const auto verdict = [] {
        return PlanRight::verdictInTraining(*ZQShelfInterface::eBookFromShelf("1"),
                                            *make<ZQTrainingReadProgress>(), false);
    };
    // Three days ahead, the loan of one day seems over. That verdict must not be written into the
    // row, or the right clock below couldn't bring the loan back.
    setNow(now.addDays(3));
    EXPECT_EQ(verdict(), PlanRight::PlanNotBought);
    setNow(now);
    EXPECT_EQ(verdict(), PlanRight::MayRead);
}
