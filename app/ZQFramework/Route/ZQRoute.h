#pragma once

#include "app/ZQFramework/Route/ContentKind.h"
#include "app/ZQFramework/Route/Scheme.h"
#include "platform/ui/UINavigationController.h"

#include <functional>

class ZQRouteInfo;

// Opens and closes all screens. They lie on one stack, whose first page is the tab bar. Who knows a page's
// class makes it, fills its fields and pushes it. Who has a link (see UILink.h) gives parameters; they are
// checked, and a page that lacks what it needs is not shown. Main thread only.
class ZQRoute {
public:
    using Page = Ref<UIViewController>;
    using Block = std::function<void(ZQRoute&, UIViewController&)>;
    enum Method { Push = 0, Popup = 1 };

    static ZQRoute& route();

    UINavigationController* navigationController() const { return navigation; }
    void setNavigationController(UINavigationController* controller) { navigation = controller; }

    void pushView(const Page& page) { show(page, Push, false); }
    void pushView(const Page& page, const Params& param) { presentView(page, param, Push); }
    void pushViewWithURL(const QString& link, const Params& param = nullptr);
    // In place of everything above the topmost marked page.
    void foldPushView(const Page& page, const Params& param = nullptr) {
        presentView(page, param, Push, true);
    }
    void foldPushViewWithURL(const QString& link, const Params& param = nullptr);
    // Over the whole window: the page's contentPanel slides in from above.
    void popupView(const Page& page, const Params& param = nullptr) { presentView(page, param, Popup); }
    void popupViewWithURL(const QString& link, const Params& param = nullptr);
    void presentView(const Page& page, const Params& param, Method method, bool fold = false);
    void presentViewWithURL(const QString& link, const Params& param, Method method);
    // Leaves the showing to the block.
    void presentView(const Page& page, const Params& param, const Block& block);
    void presentViewWithURL(const QString& link, const Params& param, const Block& block);
    // The screen for an item by its kind; nothing happens when the kind has none.
    void pushToView(ContentKind kind, const ZQRouteInfo& info);

    // The top page is popped, one that was popped up slides away. A page that has been left, or covered,
    // can't close another in its place.
    void popView(UIViewController* page) { dismissView(page); }
    void dismissView(UIViewController* page = nullptr);
    void dismissView(UIViewController& page, const Block& block) { block(*this, page); }
    void popViews(int count);
    // Back to the topmost marked page, which may get new parameters.
    void foldPopViewWithParam(const Params& param = nullptr);

    enum Tab { Home, BookStore, BookShelf, Discover, UserCenter };
    void popToRootController(int tab);
    void popToHomepage() { popToRootController(Home); }
    void popToBookStore() { popToRootController(BookStore); }
    void popToBookShelf() { popToRootController(BookShelf); }
    void popToDiscover() { popToRootController(Discover); }
    void popToUserCenter() { popToRootController(UserCenter); }

    // Pages to which a flow of several pages returns.
    void markCurrentController();
    void markPreviousController();
    void cancleMarkCurrentController(UIViewController& page); // the top page's when it is of the same class
    UIViewController* lastMarkedController() const;
    QList<Page> controllerAfterFold() const; // the stack without what lies above the topmost marked page
    void foldController();
    void foldControllerOnlyDeleteAndParams(const Params& param); // the top page stays

    void popoverController(const Page& page);
    void dismissPopoverController(UIViewController& page);

private:
    void show(const Page& page, Method method, bool fold);

    QPointer<UINavigationController> navigation;
    QList<Page> poppedUp;
};

bool marked(const UIViewController& page);
void setMarked(UIViewController& page, bool marked);
