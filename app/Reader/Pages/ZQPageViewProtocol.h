#pragma once

#include "app/Reader/Pages/ZQBookPage.h"
#include "platform/ui/UIView.h"

// A view that stands for a page among the pages of a book: a page view, or what follows the last page.
class ZQPageViewProtocol {
public:
    virtual ~ZQPageViewProtocol() = default;

    virtual ZQBookPage* page() const = 0;
    virtual void setPage(const Ref<ZQBookPage>& page) = 0;
    virtual void setIsNightMode(bool) {}
    virtual void showWaitingView() {}
    virtual void hideWaitingView() {}

    // Null for no view, and for a view of another kind.
    static ZQBookPage* pageOf(const UIView* view) {
        const auto* pageView = dynamic_cast<const ZQPageViewProtocol*>(view);
        return pageView ? pageView->page() : nullptr;
    }
};
