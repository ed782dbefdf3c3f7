/*
 * Picks a paper book's effective price and normalizes its cover address.
 */
#include "app/ZQ50API/Cart/PaperCart.h"

#include "app/ZQFramework/Category/ImageURLFormatter.h"

double Product::bs_price() const {
    double lowest = sale_price;
    // Zero means no offer: 30 with offers 0 and 25 gives 25.
    for (const double offer : {promo_price, mobile_exclusive_price})
        if (offer > 0) lowest = std::min(lowest, offer);
    return lowest;
}

QString Product::imageURL() const { return ImageURLFormatter::normalizeCoverURL(img_url, true); }

#include "moc_PaperCart.cpp"
