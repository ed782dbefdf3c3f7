/*
 * Walks the app through the ordering pages and draws them on the way, with a name for each further
 * picture of a stop. Every tap starts from the page the last one left, so the steps and the
 * returns between them can't be reordered freely.
 */
#include "tests/app/support/Tour.h"
#include "tests/app/Orders/Ordering.h"

TOUR_STOP_F(Ordering, OrderController) {
    settleAs(lin);
    draw();
    tap("共3种");
    draw("items");
    goBack();
    tap("配送与付款");
    draw("delivery");
    goBack();
    tap("发票");
    tap("梧桐文化传播有限公司");
    draw("invoices");
    tap("添加新发票");
    draw("new-invoice");
    goBack();
    tap("保存");
    tap("礼券/礼品卡");
    draw("discounts");
    tap(the("选用礼券").at(0));
    tap("使用积分");
    scrollToEnd();
    // Voucher and points are both chosen by now, so the sums show them together.
    draw("totals");
    tap("提交订单");
    draw("paying");
    tap("微信支付");
    tap("支付");
    draw("paid");
}

TOUR_STOP_F(Ordering, LackingBook) {
    signInAs(lin);
    buyAtOnce();
    draw("one");
    // The stock goes before the cart is settled, so the order is submitted against it.
    sellOut(histories);
    settleAs(lin);
    tap("提交订单");
    draw();
}

// More than a line has room for.
TOUR_STOP_F(Ordering, LongNames) {
    standin::World& world = seller.world();
    // Lengthened before any page opens, so that what the pages load is long already.
    world.run("UPDATE books SET title = title || '：附历代名家评点与人物年表的珍藏纪念版'");
    world.run("UPDATE addresses SET name = '欧阳亚历山德罗芙娜', street = street || "
              "'新世纪国际商务中心东配楼三层前台转交'");
    world.run("UPDATE orders SET receiver = '欧阳亚历山德罗芙娜', address = address || "
              "'新世纪国际商务中心东配楼三层'");
    settleAs(lin);
    draw();
    tap("共3种");
    draw("items");
    goBack();
    tap("欧阳亚历山德罗芙娜");
    draw("addresses");
    goBack();
    goBack();
    draw("cart");
    sellOut(histories);
    buyAtOnce();
    draw("one");
    // Nothing is submitted in this stop, so this is an order that was there before, with the
    // receiver lengthened above.
    open("sb://MyBook/ZQMyPaperBookOrderDetailController", {{"orderID", lastOrder().text("id")}});
    draw("placed");
}

TOUR_STOP(EbookPayFinishedController) {
    fillEBookCart(seller.world());
    standin::giveBells(seller.world(), standin::People::xu, standin::Bell::Gold, 5000, "充值");
    signInAs(standin::People::xu);
    open("sb://Cart/CartController");
    tap("支付(3)");
    tap("确认支付");
}
