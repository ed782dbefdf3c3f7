#include "tests/app/support/Tour.h"

// The screens that only say that they come later. Each stop moves to its area with its screen.

TOUR_STOP(HomeController) { open("sb://Home"); }
TOUR_STOP(StoreFront) { open("sb://BookStore"); }
TOUR_STOP(DiscoverController) { open("sb://Discover"); }
TOUR_STOP(UserCenterController_New) { open("sb://UserCenter"); }

TOUR_STOP(BookDetailController) {
    open("sb://BookStore/BookDetailController",
         {{"saleOrProductID", "1"}, {"mediaID", "1"}, {"bookType", 2}});
}
