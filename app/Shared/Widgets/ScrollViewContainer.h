#pragma once

#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScrollView.h"

// A page that lies below a user's header, which collapses as the page scrolls.
class ZQScrollViewContainerProtocol {
public:
    static constexpr double headerHeight = 156; // the top of the content is kept free for it

    virtual ~ZQScrollViewContainerProtocol() = default;
    virtual UIScrollView* scrollView() = 0;
    virtual void standBelowHeader() {} // for a page that otherwise has no header above it

protected:
    // A page that was pushed by itself has no header above it.
    static double headerRoomOf(UIViewController& page) {
        return page.parentViewController() == page.navigationController() ? 0 : headerHeight;
    }

    // Lets the prompt that the page has just shown scroll with its content, below the header.
    void movePromptIntoScrollView(ZQViewController& page, double top) {
        const Ref<ZQPromptView> prompt(page.promptView());
        UIScrollView* list = scrollView();
        prompt->removeFromSuperview();
        prompt->setTranslatesAutoresizingMaskIntoConstraints(true);
        prompt->setFrame({0, top, list->width(), list->height() - top});
        prompt->setAutoresizingMask(UIView::FlexibleWidth | UIView::FlexibleHeight);
        list->addSubview(prompt);
    }
};
