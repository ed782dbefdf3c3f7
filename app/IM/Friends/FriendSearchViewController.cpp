/*
 * Builds the frame of a search page, with the search field in a header that takes the place of the
 * navigation bar. Text from the field goes to searchWithText, and cancelling goes to leave. The
 * bar is hidden as the page appears and shown again as it goes, so that other pages on the stack
 * have theirs.
 */
#include "app/IM/Friends/FriendSearchViewController.h"

#include "platform/ui/UINavigationController.h"

void FriendSearchViewController::buildUI() {
    ZQViewController::buildUI();
    constexpr double statusBarHeight = 20, fieldHeight = 44;
    const double width = view()->bounds().width();
    const auto header = make<UIView>(QRectF(0, 0, width, statusBarHeight + fieldHeight));
    header->setBackgroundColor(topSearchView->bgView->backgroundColor());
    topSearchView->setFrame({0, statusBarHeight, width, fieldHeight});
    header->addSubview(topSearchView);
    view()->addSubview(header);

    topSearchView->textfield->returnKeyType = {};
    topSearchView->cancelBlock = [this] { leave(); };
    topSearchView->searchBlock = [this](const QString& text) { searchWithText(text); };
}

void FriendSearchViewController::viewWillAppear(bool animated) {
    ZQViewController::viewWillAppear(animated);
    navigationController()->setNavigationBarHidden(true, false);
}

void FriendSearchViewController::viewDidAppear(bool animated) {
    ZQViewController::viewDidAppear(animated);
    // Only the first appearance opens the keyboard, not a return from a page pushed on top.
    if (!std::exchange(hasAppeared, true)) topSearchView->textfield->becomeFirstResponder();
}

void FriendSearchViewController::viewWillDisappear(bool animated) {
    ZQViewController::viewWillDisappear(animated);
    view()->endEditing(true);
    // The page may already be off its stack by now, so there may be no controller to ask.
    if (navigationController()) navigationController()->setNavigationBarHidden(false, false);
}

void FriendSearchViewController::leave() {
    topSearchView->enterSearchBlock = nullptr; // the cancel button would run it too
    UINavigationController* stack = navigationController();
    if (!stack) return;
    stack->setNavigationBarHidden(false, false);
    stack->popViewController(false);
}

#include "moc_FriendSearchViewController.cpp"
