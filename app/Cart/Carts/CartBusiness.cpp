/*
 * Gives both carts a model at once, so neither starts null.
 */
#include "app/Cart/Carts/CartBusiness.h"

CartBusiness::CartBusiness() {
    setPbookCartModel(make<PapertCartViewModel>());
    setCartModel(make<CartTotal>());
}

#include "moc_CartBusiness.cpp"
