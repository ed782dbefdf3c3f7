#include "app/Common/ZQGlobal.h"
#include "app/Services/Library/ZQShelfInterface.h"
#include "app/Services/Reading/ZQBaseReaderViewController.h"
#include "standin/StandIn.h"
#include "standin/books/Books.h"
#include "standin/users/People.h"
#include "standin/wallet/Wallet.h"
#include "tests/app/support/AppTest.h"

namespace {
// Wherever somebody buys a book that he has read as a member or borrowed: what he was asked for is what he
// pays, "我的订单" tells of it, and the book opens also after a restart and after the membership's end.
class Buying : public AppTest {
protected:
    static constexpr qint64 lin = standin::People::lin;

    // The price is checked as a difference of the purse, so it holds whatever the buyer starts
    // with: 799 must be missing after a book of 799. The purse is read again only once the shelf
    // has the book as bought and downloaded, or the payment might still be under way.
    void buy(const QString& title, int bells, const Steps& road) {
        const qint64 book = standin::bookTitled(seller.world(), title);
        life([&] {
            signInAs(lin);
            const qint64 before = bellsLeft();
            road();
            EXPECT_TRUE(waitUntil([&] { return isOwnOnShelf(book); }));
            EXPECT_EQ(before - bellsLeft(), bells);
        });
        // Between the two lives, so that the app starts anew with each gifted membership a day
        // past its end.
        seller.world().run("UPDATE vipGifts SET ends = ?", {seller.world().daysAgo(1)});
        life([&] {
            ZQGlobal::setHasShowUserCenterGuide(true);
            open("sb://UserCenter");
            tap("以后再买"); // of the membership
            tap("订单");
            tap(the("订单详情").near(title));
            see(QString("银铃铛 %1").arg(bells));
            open("sb://BookShelf");
            tap(title);
            top<ZQBaseReaderViewController>();
        });
    }
    void openPage(const QString& title) {
        const QString id = QString::number(standin::bookTitled(seller.world(), title));
        open("sb://BookStore/BookDetailController",
             {{"saleOrProductID", id}, {"mediaID", id}, {"bookType", 1}});
    }
    // The price has to be in sight before the tap, so a wrong sum fails here and not only at the
    // purse.
    static void confirm(int bells) {
        see(QString("%1铃铛").arg(bells));
        tap("确认支付");
    }

private:
    qint64 bellsLeft() { return standin::bellsOf(seller.world(), lin).total(); }
    // A row alone is not enough: a book that was borrowed first can have one already, with another
    // type.
    static bool isOwnOnShelf(qint64 book) {
        const auto row = ZQShelfInterface::eBookFromShelf(QString::number(book));
        return row && row->type == ZQEBook::Bought && row->downloadState == ZQEBook::Downloaded;
    }
};
}

TEST_F(Buying, OnTheBooksPage) {
    buy("水浒传", 799, [&] {
        openPage("水浒传");
        tap("免费借阅(7天)");
        see("阅读(剩7天)");
        tap("全本下载");
        confirm(799);
    });
}

TEST_F(Buying, InTheReader) {
    buy("水浒传", 799, [&] {
        openPage("水浒传");
        tap("免费借阅(7天)");
        tap("阅读(剩7天)");
        top<ZQBaseReaderViewController>();
        tap({187, 333}); // brings the bars
        tap("购买");
        confirm(799);
    });
}

TEST_F(Buying, InTheCart) {
    buy("金银岛", 399, [&] {
        openPage("金银岛");
        tap("阅读");
        top<ZQBaseReaderViewController>();
        openPage("金银岛");
        tap("加入购物车");
        tap("购物车");
        tap("支付(1)");
        confirm(399);
    });
}

TEST_F(Buying, AmongTheBorrowedBooks) {
    buy("志摩的诗", 299, [&] {
        open("sb://BookShelf");
        tap("添加图书");
        tap("云书架");
        tap("借阅");
        tap("志摩的诗");
        see("299铃铛");
        tap("直接购买");
        tap("确定");
        tap("已购");
        tap("志摩的诗");
    });
}
