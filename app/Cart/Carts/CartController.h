/*
 * Declares the container that shows two pages over one shared cart and switches edit mode on the
 * page in view.
 */
#pragma once

#include "app/Cart/Carts/CartBusiness.h"
#include "app/ZQ50UI/Widgets/TBSegmentedControl.h"
#include "app/ZQFramework/Controller/SMPXViewController.h"
#include "platform/ui/UIBarButtonItem.h"

class CartContentController;

// sb://Cart/CartController: the e-book cart and the paper cart side by side. "activeIndex" 1 shows the
// latter.
class CartController : public SMPXViewController {
    Q_OBJECT
    FIELD(Ref<TBSegmentedControl>, segmentControl)
    FIELD(Ref<UIBarButtonItem>, editButtonItem)
public:
    // The values serve as page index, segment index and activeIndex, so their order matters.
    enum { EBooks, PaperBooks };

    int numberOfPages() override { return 2; }
    Page controllerAtIndex(int index) override;
    Ref<UIScrollView> smp_contentScrollView() override;
    void buildUI() override;
    void didShowPage(UIViewController* page) override;

private:
    CartContentController* shownCart();
    void showCounts();
    void updateEditing();
    Q_SLOT void toggleEditing();

    // Handed to each page, so both work on the same object.
    const Ref<CartBusiness> carts = make<CartBusiness>();
};
