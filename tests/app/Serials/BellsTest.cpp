/*
 * Checks what serials cost when chapters are bought singly or automatically, refused, raised in
 * price, or left while they load. The tests of Bells run once for a novel and once for a comic,
 * and helpers such as place(), readOn() and turnBack() hide how differently the two are read. Most
 * roads are judged by the chapter in sight and by the bells left on the server's side. Two tests
 * call ChapterFetch without a page, and the last one opens the serials of a whole account.
 */
#include "app/Common/ZQGlobal.h"
#include "app/Reader/Serial/ChapterFetch.h"
#include "standin/books/Ownership.h"
#include "tests/app/Serials/SerialReading.h"

namespace {
struct Serial {
    qint64 book;
    int paid; // the first chapter that costs bells
    qint64 price;
    const char* chapter; // as the contents name it
};

// Every road ends with a look into the purse.
struct Bells : SerialReading, testing::WithParamInterface<Serial> {
    static constexpr qint64 purse = 500;

    void read(qint64 amount = purse) {
        // Automatic buying starts switched off, so a test gets it only by asking for it on the
        // offer.
        ZQGlobal::setIsAutoBuyEnabled(false);
        signInWith(amount);
        openFromStore(GetParam().book);
    }
    static bool isNovel() { return GetParam().book == standin::Books::heroes; }
    static int place() { return isNovel() ? novelChapter() : comicPlace().first; }
    static void goTo(int chapter) { chooseChapter(QString(GetParam().chapter).arg(chapter)); }
    static void buyWithAllThatFollow() {
        tap("自动购买后续章节");
        tap("购买本章");
    }
    // Past the end of the chapter in sight.
    static void readOn() {
        if (isNovel()) {
            turnToChapterEnd();
            return tap(rightSide);
        }
        const int before = comicPlace().first;
        pullToEnd(up);
        // The offer to buy has to end the loop too: a chapter that is not paid for does not become
        // the current place, and swiping would go on forever.
        while (comicPlace().first == before && !isInSight("购买本章"))
            swipe(up);
    }
    // For a novel one tap must do, so the reader has to be on the first page of the chapter. For a
    // comic there must be a chapter before this one, or the loop does not end.
    static void turnBack() {
        if (isNovel()) return tap(leftSide);
        const int before = comicPlace().first;
        while (comicPlace().first == before)
            swipe(down);
    }
    int requestsFor(int chapter) {
        const QString id = QString::number(standin::chapterIdOf(GetParam().book, chapter));
        return int(std::ranges::count_if(seller.requests("downloadMedia"), [&](const ServerRequest& request) {
            return request.parameter("chapterId") == id;
        }));
    }
    static Ref<ZQEBook> serialOf(qint64 id) {
        const auto book = ZQEBook::buildEbook();
        book->bookId = QString::number(id);
        book->ycCartoonState = isNovel() ? ZQEBook::NoCartoon : ZQEBook::Cartoon;
        return book;
    }
    static Ref<ZQChapterBuyInfo> offerOf(quint64 price, quint64 words) {
        const auto offer = make<ZQChapterBuyInfo>();
        offer->chapterPrice = price;
        offer->wordCnt = words;
        return offer;
    }
    // Holds only if the purse began full and the price has not changed. For the novel at 15 bells,
    // 470 left of 500 makes 2 chapters.
    qint64 chaptersPaid() { return (purse - bells()) / GetParam().price; }
};
}

TEST_P(Bells, AutomaticBuyingPaysForTheChaptersThatAreOpened) {
    const int first = GetParam().paid;
    read();
    goTo(first);
    buyWithAllThatFollow();
    EXPECT_EQ(place(), first);
    EXPECT_EQ(chaptersPaid(), 1);
    readOn();
    EXPECT_EQ(place(), first + 1);
    EXPECT_EQ(chaptersPaid(), 2);
    turnBack();
    EXPECT_EQ(place(), first);
    EXPECT_EQ(chaptersPaid(), 2);
    goTo(first + 9);
    EXPECT_EQ(place(), first + 9);
    // A jump pays for the chapter it lands on and not for those it passes. Going to first + 5
    // afterwards therefore costs once more.
    EXPECT_EQ(chaptersPaid(), 3);
    goTo(first + 5);
    EXPECT_EQ(chaptersPaid(), 4);
}

TEST_P(Bells, ARefusedChapterCostsNothingUntilItIsBought) {
    const auto [book, first, price, _] = GetParam();
    // One bell short of two chapters: at 15 the purse holds 29, the first purchase leaves 14, and
    // the second is refused.
    read(2 * price - 1);
    goTo(first);
    buyWithAllThatFollow();
    readOn();
    see("余额不足，去充值");
    EXPECT_EQ(bells(), price - 1);
    tap({20, 60});
    EXPECT_EQ(place(), first);
    const int asked = requestsFor(first + 1);
    goTo(first - 1);
    goTo(first);
    EXPECT_EQ(place(), first);
    // Returning to the last chapter that was paid must not request the refused one again, since
    // that is asked for when the reader goes on to it.
    EXPECT_EQ(requestsFor(first + 1), asked) << "nobody has come to it";
    EXPECT_EQ(bells(), price - 1);
}

TEST_P(Bells, AChapterWhoseAnswerWasLostIsNotPaidTwice) {
    read();
    goTo(GetParam().paid);
    seller.server.breakAfter = 0;
    tap("购买本章");
    // The server has booked the purchase although its answer was lost. The second tap must then
    // bring the chapter without another payment.
    EXPECT_EQ(chaptersPaid(), 1);
    seller.server.breakAfter = -1;
    pass(4);
    tap("购买本章");
    EXPECT_EQ(place(), GetParam().paid);
    EXPECT_EQ(chaptersPaid(), 1);
}

TEST_P(Bells, APriceThatHasChangedIsShownBeforeItIsPaid) {
    const auto [book, first, price, _] = GetParam();
    read();
    goTo(first);
    see(QString("%1铃铛").arg(price));
    // The price doubles while the old one is on the screen. The purchase is refused, nothing is
    // taken, and only opening the chapter again shows the new price.
    seller.world().run("UPDATE books SET priceUnit = priceUnit * 2 WHERE id = ?", {book});
    tap("购买本章");
    EXPECT_EQ(hud(), "价格已变化，请重新购买");
    EXPECT_EQ(bells(), purse);
    goTo(first);
    see(QString("%1铃铛").arg(2 * price));
    tap("购买本章");
    EXPECT_EQ(place(), first);
    EXPECT_EQ(bells(), purse - 2 * price);
}

TEST_P(Bells, AutomaticBuyingAsksAgainWhenAChapterIsDearer) {
    const auto [book, first, price, _] = GetParam();
    read();
    goTo(first);
    buyWithAllThatFollow();
    seller.world().run("UPDATE books SET priceUnit = priceUnit * 2 WHERE id = ?", {book});
    goTo(first + 1);
    see(QString("%1铃铛").arg(2 * price));
    EXPECT_EQ(bells(), purse - price);
    tap("购买本章");
    goTo(first + 2);
    EXPECT_EQ(place(), first + 2);
    // One chapter at the old price and two at the doubled one: 1 + 2 + 2 = 5. Buying at the higher
    // price also agrees to it, so the third chapter is paid without a question.
    EXPECT_EQ(bells(), purse - 5 * price);
}

TEST_P(Bells, WhoLeavesWhileAChapterIsBoughtPaysItOnce) {
    const int first = GetParam().paid;
    read();
    goTo(first);
    buyWithAllThatFollow();
    // So slow that the payment is booked before the chapter has arrived, which leaves time to go
    // back in between.
    seller.server.bytesPerSecond = 2000;
    withoutWaiting([&] {
        goTo(first + 1);
        // Inside a lambda a failed ASSERT leaves the lambda and not the test, so the lines after
        // withoutWaiting() still run.
        ASSERT_TRUE(waitUntil([&] { return chaptersPaid() == 2; }));
        tapInBars("返回");
    });
    seller.server.bytesPerSecond = 0;
    pass(1.1); // the button takes one tap a second
    tap("阅读");
    // The paid chapter never came into sight, so reading resumes at the one before. Going on then
    // shows it at no further cost.
    EXPECT_EQ(place(), first);
    readOn();
    EXPECT_EQ(place(), first + 1);
    EXPECT_EQ(chaptersPaid(), 2);
}

TEST_P(Bells, WhoLeavesWhileHeBuysHasAgreedToTheFollowingChapters) {
    const int first = GetParam().paid;
    read();
    goTo(first);
    tap("自动购买后续章节");
    seller.server.bytesPerSecond = 2000;
    withoutWaiting([&] {
        tap("购买本章");
        ASSERT_TRUE(waitUntil([&] { return chaptersPaid() == 1; }));
        // Escape ends the wait and not the purchase. The tick for the following chapters was sent
        // along with it, so the next chapter is bought later without an offer.
        press(Qt::Key_Escape);
        ASSERT_TRUE(waitUntil([] { return !isInSight("购买本章"); }));
        tapInBars("返回");
    });
    seller.server.bytesPerSecond = 0;
    pass(1.1); // the button takes one tap a second
    tap("阅读");
    goTo(first);
    readOn();
    EXPECT_EQ(place(), first + 1);
    EXPECT_EQ(chaptersPaid(), 2);
}

TEST_P(Bells, AChapterIsBoughtAlsoWhileItIsFetchedInTheBackground) {
    const auto [id, first, price, _] = GetParam();
    signInWith(purse);
    const auto book = serialOf(id);
    // Agrees in advance to this price for 3000 words, as the tick on the offer would.
    ChapterFetch::letBuyByItself(*book, *offerOf(price, 3000));
    const auto chapter = make<ZQOutline>();
    chapter->chapterId = QString::number(standin::chapterIdOf(id, first));
    const auto fetch = [&](ChapterFetch::Price price) {
        return ChapterFetch::novelChapter(book, chapter, price);
    };

    // The fetch ahead names no price and so may not buy. It is started first, so the reader's
    // request meets one that is already running. As the last function says that the reader has
    // gone, nothing is paid and both fail.
    const AsyncTask<> ahead = fetch({}),
                      gone = ChapterFetch::forReader(book, book, chapter, fetch, [] { return false; });
    ended(gone);
    EXPECT_FALSE(ahead.succeeded() || gone.succeeded());
    EXPECT_EQ(bells(), purse);

    const AsyncTask<> again = fetch({}),
                      come = ChapterFetch::forReader(book, book, chapter, fetch, [] { return true; });
    // The same pair with a reader who is still there: the background fetch is refused, and the
    // reader's request must go on to buy the chapter once.
    EXPECT_TRUE(ended(come).succeeded());
    EXPECT_EQ(bells(), purse - price);
}

TEST_P(Bells, AutomaticBuyingPaysForLengthButForNoRaise) {
    const auto book = serialOf(1);
    // The agreed rate is 15 bells for 3000 words, or 5 per thousand. A novel may cost more at that
    // rate, as 20 for 4000 does, and 16 for 3000 is refused. At or below 15 the rate does not
    // matter: 12 for 2000 is bought. There is also a ceiling, for 30 passes and 35 does not at the
    // same rate. For a comic, length does not count and 15 is the limit.
    ChapterFetch::letBuyByItself(*book, *offerOf(15, 3000));
    const std::tuple<quint64, quint64, bool, bool> offers[] = {
        // price, words, whether it is bought of a novel, and of a comic
        {15, 3000, true, true}, {20, 4000, true, false}, {15, 2100, true, true},  {16, 3000, false, false},
        {12, 2000, true, true}, {30, 6000, true, false}, {35, 7000, false, false}};
    for (const auto& [price, words, ofNovel, ofComic] : offers) {
        const auto chapter = make<ZQOutline>();
        ChapterFetch::Price paid;
        // Refuses each time but leaves the offer on the chapter, from which forReader() decides
        // whether to try again with a price. The last price handed in stays in paid, so it is
        // empty if no purchase was tried.
        const auto fetch = [&, price = price, words = words](ChapterFetch::Price agreed) {
            paid = agreed;
            setBuyInfo(*chapter, offerOf(price, words));
            return AsyncTask<>::withError({"refused", 1});
        };
        ended(ChapterFetch::forReader(book, book, chapter, fetch, [] { return true; }));
        EXPECT_EQ(paid.has_value(), isNovel() ? ofNovel : ofComic) << price << " for " << words;
    }
}

// The index names the runs: 0 is the novel, 1 the comic. A further serial would need its own name
// here, and isNovel() knows only the one book.
INSTANTIATE_TEST_SUITE_P(, Bells,
                         testing::Values(Serial{standin::Books::heroes, 11, 15, "第%1回"},
                                         Serial{standin::Books::mountains, 4, 30, "第%1话"}),
                         [](const auto& serial) { return serial.index ? "Comic" : "Novel"; });

// Each book also shows something.
TEST_F(SerialReading, ANewPhoneOpensAllThatItsAccountOwnsAndFollows) {
    standin::World& world = seller.world();
    for (const qint64 book : {standin::Books::mountains, standin::Books::scholars})
        standin::giveBook(world, me, book);
    const auto showsPage = [] {
        const bool isComic = qobject_cast<ZQCartoonViewController*>(navigation()->topViewController());
        const ZQCartoonPageView* comicPage = isComic ? comic().currentPageView() : nullptr;
        const ZQPageView* page = isComic ? nullptr : novel().currentPageView();
        if (!comicPage && !page) return false;
        // A page counts as shown when its picture differs from one filled with the colour of its
        // first pixel. Before loading both pictures are null and equal, which gives false, so the
        // caller keeps waiting.
        const QImage picture = (comicPage ? comicPage->imageView : page->contentImageView)->image().pixels();
        QImage blank(picture.size(), picture.format());
        if (!blank.isNull()) blank.fill(picture.pixelColor(0, 0));
        return picture != blank;
    };
    signInAs(me);
    // UNION drops duplicates, so a serial owned both whole and by chapters is opened once. One
    // that is also followed is opened again in the second round, by the other way in.
    const QString owned = "SELECT bookId FROM ownedBooks WHERE userId = ?1 AND NOT isHide "
                          "UNION SELECT bookId FROM ownedChapters WHERE userId = ?1";
    const QString followed = "SELECT bookId FROM followedSerials WHERE userId = ?1";
    int opened = 0;
    for (const QString& which : {owned, followed})
        for (const standin::Row& book : world.rows("SELECT * FROM books WHERE id IN (" + which + ")", {me})) {
            which == owned ? openFromCloud(book.text("title")) : openUnshelved(book.number("id"));
            EXPECT_TRUE(waitUntil(showsPage)) << qPrintable(book.text("title"));
            tapInBars("返回");
            // Leaving may bring up a question, which has to be declined before the next book can
            // be opened.
            if (isInSight("不了")) tap("不了");
            ++opened;
        }
    // Without a least number, queries that find nothing would let the test pass with no book
    // opened.
    EXPECT_GE(opened, 7);
}
