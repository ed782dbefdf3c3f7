#include "app/BookStore/Detail/Page/BookDetailController.h"
#include "app/Common/BuryPoint.h"
#include "app/Reader/Ending/ZQNovelEndingPageView.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Shared/Books/ZQCloudShelfBookCell.h"
#include "platform/ui/UIScreen.h"
#include "standin/books/Books.h"
#include "standin/books/Ownership.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/ReaderExtras/StoreBook.h"

namespace {
using Ending = StoreBook;

TEST_F(Ending, ThePresetBookEndsWithOtherBooks) {
    readPreset();
    readToTheEnd();
    see("阅读结束");
    tap("书赠佳人"); // it can't be given, and the button lies where a tap turns back
    see("阅读结束");
    // The first title stands for the whole batch: when it changes, other books are shown.
    const auto firstTitle = [] { return first<ZQCloudShelfBookCell>().nameLabel->text(); };
    const QString before = firstTitle();
    // The swipe moves within the books already loaded and sends no request, so the tap on 换一批
    // after it is the one that asks for start 12.
    swipe(Target(300, 540), leftwards);
    see("阅读结束");
    EXPECT_NE(firstTitle(), before);
    tap("换一批");
    EXPECT_NE(firstTitle(), before);
    EXPECT_EQ(seller.requests("getBuyAlsoBuy").last().parameter("start"), "12");
    for (int batch = 0; batch < 4; ++batch)
        tap("换一批");
    QStringList starts;
    for (const ServerRequest& request : seller.requests("getBuyAlsoBuy"))
        starts << request.parameter("start");
    // The starts grow by 12 and wrap round. Opening the page asks for 0, the first tap for 12, and
    // the four taps of the loop for 24, 36, 0 and 12.
    EXPECT_EQ(starts.join(' '), "0 12 24 36 0 12");

    tap(onScreen(all<ZQCloudShelfBookCell>().at(1)).center());
    top<BookDetailController>();
    // Rows are counted from 0, so the second cell reports 1.
    EXPECT_EQ(BuryPoint::modelWrap().rowNum, 1);
    goBack();
    tap("逛逛书城");
    pass(1);
    // A single controller left on the stack means that the reader was closed on the way to the
    // store.
    EXPECT_EQ(navigation()->viewControllers().size(), 1);
}

TEST_F(Ending, OtherBooksCanBeAskedForAgain) {
    readPreset();
    // The server stops before the ending page asks for its first batch, so the page stands there
    // without books. The button must still be able to ask again.
    stopServer();
    readToTheEnd();
    EXPECT_EQ(hud(), "网络质量太差，数据加载失败！");
    startServer();
    tap("换一批");
    first<ZQCloudShelfBookCell>();
}

TEST_F(Ending, OnAScreenThatLiesAcrossTheOtherBooksStandBesideTheFarewell) {
    const auto book = ZQEBook::buildEbook();
    book->bookId = QString::number(standin::Books::journeyWest);
    UIScreen::mainScreen().setOrientation(UIInterfaceOrientation::LandscapeRight);
    // Half of the 667 points is 333.5. The title has to end left of 333, and the first cover has
    // to lie wholly between 333 and 667.
    const auto* ending = put(make<ZQEndingPageView>(QRectF(), book), {0, 0, 667, 375});
    see("小伙伴还在买");
    draw("ending-across");
    EXPECT_LT(onScreen(ending->titleLabel.get()).right(), 333);
    EXPECT_GT(ending->imageView->height(), 60);
    const QRectF cover = onScreen(&first<ZQCloudShelfBookCell>());
    EXPECT_TRUE(QRectF(333, 0, 334, 375).contains(cover));
}

TEST_F(Ending, ABoughtBookIsGivenAway) {
    read("朝花夕拾");
    readToTheEnd();
    tap("书赠佳人");
    see("赠送1本电子书给书友");
    tap("赠送");
    see("赠送给");
    top<ZQReaderViewController>();
    // The id in the request ties the gift to the book that was open.
    EXPECT_EQ(seller.requests("giveMediaGive").last().parameter("mediaIds"),
              QString::number(standin::Books::dawnBlossoms));
}

TEST_F(Ending, ATrialIsBoughtAndDownloadedWhole) {
    read("西游记", ZQEBook::Trial);
    readToTheEnd();
    tap("立刻购买");
    tap("确认支付");
    see("购买成功");
    tap("下载");
    // First the server's side of the purchase, then the shelf's: the entry that began as a trial
    // must now be bought and downloaded.
    EXPECT_TRUE(standin::ownsBook(seller.world(), standin::People::lin, standin::Books::journeyWest));
    const auto book = ZQShelfInterface::eBookFromShelf(QString::number(standin::Books::journeyWest));
    EXPECT_EQ(book->type, ZQEBook::Bought);
    EXPECT_EQ(book->downloadState, ZQEBook::Downloaded);
    // Opening the book again proves that the file was exchanged too, because the end now shows
    // 阅读结束 and not the offer to buy.
    tap("西游记");
    readToTheEnd();
    see("阅读结束");
}

TEST_F(Ending, WhatAMembershipOpensIsNotSoldToItsMember) {
    const QString title = "金银岛";
    read(title, ZQEBook::Trial);
    readToTheEnd();
    tap("立刻购买");
    // For a member the same button leads to a free download and no payment. The shelf then records
    // Monthly instead of Bought, which keeps borrowed books apart from owned ones.
    tap("免费下载");
    const qint64 id = standin::bookTitled(seller.world(), title);
    const auto book = ZQShelfInterface::eBookFromShelf(QString::number(id));
    EXPECT_EQ(book->type, ZQEBook::Monthly);
    EXPECT_EQ(book->downloadState, ZQEBook::Downloaded);
    tap(title);
    readToTheEnd();
    see("阅读结束");
}

TEST_F(Ending, WhoHasTooFewBellsForATrialsBookSeesWhatItCostsAndWhatHeHas) {
    read("西游记", ZQEBook::Trial);
    // Emptying the records first makes the balance exactly 20, whatever lin had before. This has
    // to happen before the purchase page opens and reads it.
    seller.world().run("DELETE FROM bellRecords");
    standin::giveBells(seller.world(), standin::People::lin, standin::Bell::Gold, 20, "测试");
    readToTheEnd();
    tap("立刻购买");
    EXPECT_EQ(hud(), "余额不足");
    see("充值");
    // A hundred bells make one yuan, so 499 bells are shown as 4.99.
    see("总计：499铃铛，折合￥4.99");
    see("(余额20铃铛)");
}

TEST_F(Ending, ATrialThatWasBoughtButNotDownloadedIsNeitherSoldAgainNorReadToItsEnd) {
    read("西游记", ZQEBook::Trial);
    readToTheEnd();
    tap("立刻购买");
    tap("确认支付");
    // The payment has gone through and just the download is refused. The ending page must now
    // offer 下载全书 in place of 立刻购买.
    tap("取消");
    dontSee("立刻购买");
    see("下载全书");
    reader().close();
    settle();
    // The end of the trial was reached, but that is not the end of the bought book: the shelf must
    // call it not downloaded rather than finished.
    dontSee("已读完");
    see("未下载");
}

TEST_F(Ending, TheBoxOfASerialTellsWhatTheServerKnows) {
    launch();
    const auto serial = ZQEBook::buildEbook();
    serial->bookId = QString::number(standin::Books::mirrorFlowers);
    serial->type = ZQEBook::SerialByChapter;
    const auto host = make<UIViewController>();
    const auto ending = make<ZQNovelEndingPageView>(QRectF(0, 0, 375, 600), serial);
    host->view()->addSubview(ending);
    push(host);
    // Without an account the tap leads to the login page and the box stays unchecked.
    tap("追更图书！");
    see("登录");
    EXPECT_FALSE(ending->checkBox->isChecked()) << "a guest";
    goBack();

    signInAs(standin::People::lin);
    // A refusal by the server must leave the box and the book's own flag untouched; the two have
    // to change together.
    seller.setReply("getUpdateCustomerSubscribe", {{}, 500, "稍后再试", {}});
    tap("追更图书！");
    EXPECT_EQ(hud(), "稍后再试");
    EXPECT_FALSE(ending->checkBox->isChecked() || serial->isFollow);
    seller.clearReply("getUpdateCustomerSubscribe");
    tap("追更图书！");
    EXPECT_TRUE(ending->checkBox->isChecked() && serial->isFollow);
    // Following a serial also puts it on the shelf.
    EXPECT_TRUE(ZQShelfInterface::isBookExist(serial->bookId));
}
}
