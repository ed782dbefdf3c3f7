#include "tests/app/support/Tour.h"
#include "app/UserCenter/Wallet/Invite/PullNewBusinesses.h"
#include "platform/ui/text/UIPasteboard.h"
#include "tests/app/Wallet/WalletTest.h"

TOUR_STOP_F(WalletTest, ZQMyWalletViewController) {
    signInAs(lin);
    standin::takeBells(seller.world(), lin, 1200, "购买电子书");
    standin::giveBells(seller.world(), lin, standin::Bell::Silver, 300, "充值赠送");
    standin::takeBells(seller.world(), lin, 120, "购买电子书");
    open(wallet);
    draw();
    tap("我的铃铛");
    draw("gold");
    tap("银铃铛");
    draw("silver");
    goBack();
    tap("我的积分");
    draw("points");
    goBack();
    tap("我的卡券");
    draw("cards");
    tap("礼券");
    draw("tickets");
    tap("激活");
    draw("activation");
}

TOUR_STOP_F(WalletTest, RechargeViewController) {
    signInAs(xu);
    open(recharge);
    draw();
    tap("30元");
    draw("sheet");
    tap("取消");
    seeGo("取消购买");
    ended(buy());
    draw("book");
    ended(manager().buyBookWithProduct({product(book), product(book + 1), product(book + 9)}));
    draw("books");
}

TOUR_STOP_F(WalletTest, AlertBuyInfoManageController) {
    signInAs(lin);
    buy();
    see("确认支付");
    draw();
    tap("取消");
    promote(book, 299);
    buy();
    see("促销价购买");
    draw("promotion");
    tap("取消");
    // The renewal prompt needs a loan that has run out: the book is made lendable, lent to lin,
    // and its deadline moved into the past.
    seller.world().update("books", book, {{"canBorrow", 1}});
    lend(book);
    endLoan(book);
    manager().renewBookWithProductId(product(book));
    see("续借7天");
    draw("renewal");
}

TOUR_STOP_F(WalletTest, PullNewUserController) {
    signInAs(xu);
    open("sb://PullNewUser/PullNewUserController");
    draw();
    UIPasteboard::setString(Invitation::text(QString::number(lin)));
    leaveAndComeBack();
    goBack(); // the question waits until the page is left
    see("立即领取");
    draw("prize");
    tap("立即领取");
    draw("result");
}
