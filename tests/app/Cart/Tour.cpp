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
