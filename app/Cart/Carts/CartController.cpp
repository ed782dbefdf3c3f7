/*
 * Holds the two cart pages over one CartBusiness and keeps the segments, the shown page and the
 * edit button in step. A change of current or of the segment moves the other one; a change of
 * current, editing or error refreshes the button from the page on show. The counts in the titles
 * come from CartObserverBusiness, not from the pages.
 */
#include "app/Cart/Carts/CartController.h"

#include "app/Cart/Carts/CartContentController.h"
#include "app/Cart/Carts/EBookCartController.h"
#include "app/Cart/Carts/PaperCartController.h"
#include "app/Services/Purchases/Cart/CartObserverBusiness.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(CartController)

CartController::Page CartController::controllerAtIndex(int index) {
    Ref<CartContentController> page = make<EBookCartController>();
    if (index == PaperBooks) page = make<PaperCartController>();
    // Must be set before the page builds its data, or the page would make a cart of its own.
    page->cart = carts;
    connect(page.get(), &CartContentController::editingChanged, this, &CartController::updateEditing);
    connect(page.get(), &CartContentController::errorChanged, this, &CartController::updateEditing);
    return page;
}

Ref<UIScrollView> CartController::smp_contentScrollView() {
    return make<UIScrollView>(containerView->bounds());
}

void CartController::buildUI() {
    SMPXViewController::buildUI();
    ADoffsetY = 60;
    view()->layoutIfNeeded();
    reloadData();
    // A missing or unknown index shows the e-books.
    setCurrent(params(*this)["activeIndex"].toInt() == PaperBooks ? PaperBooks : EBooks, false);

    observe(this, "current", this, [this](const QVariant&) {
        segmentControl->setSelectedSegmentIndex(current());
        updateEditing();
    });
    connect(segmentControl.get(), &TBSegmentedControl::selectedSegmentIndexChanged, this, [this] {
        // The segment also changes when current does, through the step above; this check stops
        // that from setting current again.
        if (segmentControl->selectedSegmentIndex() != current())
            setCurrent(segmentControl->selectedSegmentIndex(), true);
    });
    observe(&CartObserverBusiness::observer(), "cartInfo", this, [this](const QVariant&) { showCounts(); });
}

void CartController::didShowPage(UIViewController* page) {
    // The cast gives null for the e-book page, so only the paper page is told.
    if (auto* paperCart = qobject_cast<PaperCartController*>(page)) paperCart->noteSeen();
}

void CartController::showCounts() {
    const auto counts = CartObserverBusiness::observer().cartInfo();
    // There is no number for a count of 0, which also stands for missing counts; 3 gives " (3)".
    const auto text = [](qint64 count) { return count ? QString(" (%1)").arg(count) : ""; };
    segmentControl->setTitle("电子书", text(counts ? counts->ebooksCount : 0), EBooks);
    segmentControl->setTitle("纸质书", text(counts ? counts->pbooksCount : 0), PaperBooks);
}

CartContentController* CartController::shownCart() {
    // Makes the page if needed, so callers use the result without a null check; that holds while
    // both pages are CartContentControllers.
    return qobject_cast<CartContentController*>(createPageIfNotExist(current()));
}

void CartController::toggleEditing() { shownCart()->setEditing(!shownCart()->editing()); }

void CartController::updateEditing() {
    const bool editing = shownCart()->editing();
    // An empty cart is an error here too, so it also takes the edit button away.
    const bool showsBooks = !shownCart()->error();
    navigationItem()->setRightBarButtonItem(showsBooks ? editButtonItem : nullptr);
    editButtonItem->setTitle(editing ? "完成" : "编辑");
    editButtonItem->setTintColor(editing ? QColor(35, 144, 236) : QColor(Qt::white));
}

#include "moc_CartController.cpp"
