#pragma once

#include "standin/wallet/Wallet.h"
#include "tests/app/Cart/FilledCarts.h"
#include "tests/app/support/AppTest.h"

class Ordering : public AppTest {
protected:
    static constexpr qint64 lin = standin::People::lin, xu = standin::People::xu;
    static constexpr qint64 histories = 2000000009; // 史记

    void openPaperCart() {
        open("sb://BookStore");
        tap("购物车");
        tap("纸质书");
    }
    // Books for 177.40, and points for 3.00.
    void settleAs(qint64 person) {
        standin::World& world = seller.world();
        fillPaperCart(world, person);
        signInAs(person);
        world.run("DELETE FROM pointRecords");
        standin::reward(world, person, 0, 300, "签到");
        openPaperCart();
        tap("结算");
    }
    void openPaperBook() { // 红楼梦, for 39.60
        const QString id = QString::number(standin::Books::paperRedChamber);
        open("sb://BookStore/BookDetailController",
             {{"saleOrProductID", id}, {"mediaID", id}, {"bookType", 3}});
    }
    void buyAtOnce() {
        openPaperBook();
        tap("立即购买");
    }
    void submitWithoutAnswer() { // the server has the order
        // Set before the tap and taken back after it, so that only this submission goes
        // unanswered.
        seller.server.breakAfter = 3;
        tap("提交订单");
        seeGo("没有收到答复，订单可能已提交，请到“我的订单”里查看");
        seller.server.breakAfter = -1;
    }
    void sellOut(qint64 book) { seller.world().update("books", book, {{"stock", 0}}); }
    // The canned reply stands until the test calls clearReply for the same action.
    void refuse(const QString& action, int code = 200) {
        seller.setReply(action, {{}, code, "服务器开小差了"});
    }
    // The newest order of anyone, not of one person.
    standin::Row lastOrder() { return seller.world().row("SELECT * FROM orders ORDER BY id DESC"); }
    qsizetype itemsLeft(qint64 person) {
        return standin::itemsInCart(seller.world(), standin::Cart::paper, person).size();
    }
};
