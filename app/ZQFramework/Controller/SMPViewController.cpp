/*
 * Lets the user swipe through a row of pages by serving as data source and delegate of a
 * UIPageViewController. Pages are found by index through safe_controllerAtIndex, which writes the
 * index into each new page; the neighbours for a swipe are worked out from that number. The
 * current index changes when it is set directly, when a programmed move has ended or when a swipe
 * is completed, so during a move it still names the page being left.
 */
#include "app/ZQFramework/Controller/SMPViewController.h"

#include "app/ZQFramework/Controller/ChildControllers.h"
#include "platform/core/Classes.h"
#include "platform/core/Log.h"
#include "platform/core/Queue.h"
#include "platform/ui/UIWindow.h"

REGISTER_CLASS(SMPViewControllerContent)
REGISTER_CLASS(SMPViewController)

namespace {
using Content = SMPViewControllerContentProtocol;

// Only pages that adopt the protocol get into the container.
const Content& contentOf(const UIViewController& page) { return dynamic_cast<const Content&>(page); }
}

QString SMPViewControllerContent::description() const {
    return Log::format("<%1: %2>, %3", className(), static_cast<const void*>(this), pageIndex);
}

void SMPViewController::buildUI() {
    ZQViewController::buildUI();
    displayContentController(continerViewController());
}

UIPageViewController* SMPViewController::continerViewController() {
    // Made on first use, so buildUI and a first setCurrent get the same one in whatever order they
    // come.
    if (!containerViewController) {
        containerViewController = make<UIPageViewController>();
        containerViewController->dataSource = this;
        containerViewController->delegate = this;
    }
    return containerViewController.get();
}

void SMPViewController::displayContentController(const Page& page) {
    if (containerView) embedChild(*this, page, *containerView);
}

void SMPViewController::hideContentController(const Page& page) { removeChild(page); }

SMPViewController::Page SMPViewController::safe_controllerAtIndex(int index) {
    if (index < 0 || index >= numberOfPages()) return nullptr;
    // The map holds pages weakly. The entry of a page that has gone reads as null and is
    // overwritten below.
    if (const auto known = allocedControllers.value(index)) return known.data();
    const Page page = controllerAtIndex(index);
    // This check is what lets contentOf cast to a reference: a page without the protocol would
    // make that cast throw.
    auto* content = dynamic_cast<Content*>(page.get());
    if (!content) {
        LogError("%1 has no content page for %2", className(), index);
        return nullptr;
    }
    content->pageIndex = index;
    allocedControllers[index] = page.get();
    return page;
}

UIViewController* SMPViewController::currentController() const {
    if (!containerViewController) return nullptr;
    // Null also when the index has only been noted and the container still shows another page.
    for (const Page& page : containerViewController->viewControllers()) {
        if (contentOf(*page).pageIndex == current_) return page.get();
    }
    return nullptr;
}

void SMPViewController::noteCurrent(int index) {
    current_ = index;
    emit currentChanged();
}

void SMPViewController::setCurrent(int index) {
    noteCurrent(index);
    // The first call uses up the flag even if there is no such page, so the pages must be known by
    // then.
    if (std::exchange(setupControllers, true)) return;
    // The block holds the page, which the weak map would not keep alive until it runs.
    mainQueue(this, [this, page = safe_controllerAtIndex(index)] {
        UIPageViewController* pages = continerViewController();
        // A move or a swipe may have put a page in before this runs, and that page must stay.
        const bool isOvertaken = !pages->viewControllers().isEmpty();
        if (page && !isOvertaken) pages->setViewControllers({page}, UIPageViewController::Forward, false);
    });
}

void SMPViewController::setCurrent(int index, bool animated) {
    // The index starts at 0, so this overload cannot bring in page 0 at the beginning; the other
    // one does.
    if (index == current_) return;
    const Page page = safe_controllerAtIndex(index);
    // Told also with null, when there is no such page. No didMoveToPage follows then.
    willMoveToPage(page.get());
    if (!page) return;

    const QPointer<UIWindow> window = view()->window();
    // No swipe can start during the move. The completion turns input on again before it looks at
    // self, so the window is not left dead when this controller has gone.
    if (window) window->setUserInteractionEnabled(false);
    const auto direction = index < current_ ? UIPageViewController::Reverse : UIPageViewController::Forward;
    continerViewController()->setViewControllers({page}, direction, animated,
                                                 [self = QPointer(this), window, index](bool) {
                                                     if (window) window->setUserInteractionEnabled(true);
                                                     if (!self) return;
                                                     self->noteCurrent(index);
                                                     self->didMoveToPage(self->currentController());
                                                 });
}

SMPViewController::Page SMPViewController::pageBefore(UIPageViewController*, UIViewController* page) {
    const Content& content = contentOf(*page);
    // The directions are bits: a page that allows only ToNext has 4, and 4 & 2 is 0, so there is
    // no previous page. Before page 0, index -1 gives null as well.
    return content.allowDirction() & Content::ToPrevious ? safe_controllerAtIndex(content.pageIndex - 1)
                                                         : nullptr;
}

SMPViewController::Page SMPViewController::pageAfter(UIPageViewController*, UIViewController* page) {
    const Content& content = contentOf(*page);
    return content.allowDirction() & Content::ToNext ? safe_controllerAtIndex(content.pageIndex + 1)
                                                     : nullptr;
}

void SMPViewController::pageViewControllerWillTransitionTo(UIPageViewController*,
                                                           const QList<Page>& pending) {
    // Only remembered here, since the user may still let the page fall back. In that case current_
    // stays and didMoveToPage is not called.
    newCurrent = contentOf(*pending.first()).pageIndex;
    willMoveToPage(pending.first().get());
}

void SMPViewController::pageViewControllerDidFinish(UIPageViewController* pages, bool, const QList<Page>&,
                                                    bool completed) {
    if (!completed) return;
    // A page is already in the container, so even as a first call this changes nothing on the
    // screen.
    setCurrent(newCurrent);
    didMoveToPage(pages->viewControllers().value(0).get());
}

#include "moc_SMPViewController.cpp"
