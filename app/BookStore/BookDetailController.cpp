/*
 * The page declares the three parameters that a link to a book must carry, and for now it only
 * announces itself as something that comes later.
 */
#include "app/BookStore/BookDetailController.h"

#include "app/ZQFramework/ComesLater.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(BookDetailController)

Schemes BookDetailController::schemes() const {
    return {{"saleOrProductID", {Scheme::Required, "NSString"}},
            {"mediaID", {Scheme::Required, "NSString"}},
            {"bookType", {Scheme::Required, "NSInteger"}}};
}

void BookDetailController::buildData() {
    ZQViewController::buildData();
    comesLater("The page of the book " + mediaID);
}

#include "moc_BookDetailController.cpp"
