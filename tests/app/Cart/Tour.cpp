/*
 * Walks through the cart, address and bought-books pages by taps and draws them on the way, the
 * first draw of a stop without a name and later ones under a name. The cart stop fills both carts
 * before it signs in, so they are full when its page opens.
 */
#include "tests/app/support/Tour.h"
#include "tests/app/Cart/FilledCarts.h"

TOUR_STOP(CartController) {
    fillEBookCart(seller.world());
    fillPaperCart(seller.world());
    signInAs(standin::People::xu);
    open("sb://Cart/CartController");
    draw();
    tap("纸质书 (4)");
    tap("去换购");
    draw("gifts");
    tap("茶经");
    draw("paper");
    tap("编辑");
    draw("editing");
}

TOUR_STOP(EmptyCart) { open("sb://Cart/CartController"); }

TOUR_STOP(AddressManagerController) {
    signInAs(standin::People::lin);
    open("sb://AddressManager/AddressManagerController");
    draw();
    tap("林晚晴");
    draw("editor");
    tap("省份");
    draw("picker");
}

TOUR_STOP(MyBoughtBookController) {
    signInAs(standin::People::lin);
    open("code://MyBoughtBookController");
    draw();
    tap(the("订单详情").at(0));
    draw("purchases");
    goBack();
    tap("纸书");
    draw("paper");
    tap("等待付款");
    draw("unpaid");
    goBack();
    tap("已发货");
    draw("shipped");
    tap("查看物流");
    draw("track");
}
