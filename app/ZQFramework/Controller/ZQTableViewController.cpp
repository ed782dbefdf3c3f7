/*
 * Builds a table page in two steps once it is loaded, data before views, and moves the table into
 * a plain view on the way. The strip behind the navigation bar is made when first asked for and
 * then kept.
 */
#include "app/ZQFramework/Controller/ZQTableViewController.h"

#include "app/ZQFramework/Controller/ZQNavigationBarBackground.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(ZQTableViewController)

ZQTableViewController::~ZQTableViewController() {
    LogVerbose("%1(%2)", className(), static_cast<const void*>(this));
}

void ZQTableViewController::viewDidLoad() {
    UITableViewController::viewDidLoad();
    buildData();
    buildUI();
}

void ZQTableViewController::viewWillLayoutSubviews() {
    UITableViewController::viewWillLayoutSubviews();
    layoutUI();
}

void ZQTableViewController::buildUI() {
    const Ref<UIView> table = view();
    // From here on `view()` is the plain view and no longer the table. The `Ref` above keeps the
    // table alive in between.
    setView(make<UIView>(table->bounds()));
    view()->addSubview(table);
    table->pinEdges(view());

    view()->setBackgroundColor(Look::background());
    table->setBackgroundColor(Look::background());
    // Asked for after the exchange, so that the strip lies in the plain view and doesn't scroll
    // with the table.
    if (UIView* background = navigationBarBackground())
        background->setBackgroundColor(ZQNavigationBarBackground::color);
}

void ZQTableViewController::buildAccessbility() { view()->accessibilityLabel = "root"; }

UIView* ZQTableViewController::navigationBarBackground() {
    if (!ZQNavigationBarBackground::suits(*this)) return nullptr;
    loadViewIfNeeded(); // which may ask for it already
    if (!barBackground) barBackground = ZQNavigationBarBackground::addTo(*this);
    return barBackground.get();
}

#include "moc_ZQTableViewController.cpp"
