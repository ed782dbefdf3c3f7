/*
 * Loads a page's view when it is first asked for and takes the page through appearing and
 * disappearing. A transition starts in one of two ways: the view changes its window, which calls
 * viewWillMove() and viewDidMove(), or beginAppearanceTransition() is called directly. appearance
 * holds the stage, and appearanceIsManaged silences the first way while the second is under way.
 * Both end in endAppearanceTransition(), which runs the did-hooks, gives a remembered field its
 * focus back and goes on to the children.
 */
#include "platform/ui/UIViewController.h"

#include "platform/core/Classes.h"
#include "platform/ui/Accessibility.h"
#include "platform/ui/UIApplication.h"
#include "platform/ui/UINavigationController.h"
#include "platform/ui/UIScreen.h"
#include "platform/ui/input/ByHand.h"
#include "platform/ui/input/DeskKeys.h"
#include "platform/ui/input/TypedAhead.h"
#include "platform/ui/input/ViewAt.h"
#include "platform/ui/layoutfiles/LayoutFile.h"
#include "platform/ui/navigation/ModalPresentation.h"
#include "platform/ui/navigation/ScreenRotation.h"

REGISTER_CLASS(UIViewController)

namespace {
const QByteArray fieldLeftKey = "fieldLeft";

// Whoever comes back to a page goes on typing where he was, unless the page itself has ended that.
void keepField(UIViewController& page) {
    // Climbs from the focused view to the nearest controller. A field inside a child page belongs
    // to that child, so this page then stores null, which also wipes an older entry.
    auto* field = qobject_cast<UIView*>(UIResponder::firstResponder());
    const UIResponder* around = field;
    while (around && !qobject_cast<const UIViewController*>(around))
        around = around->nextResponder();
    // QPointer turns null by itself if the field is deleted while the page is away.
    page.attach(fieldLeftKey, QVariant::fromValue(QPointer<QObject>(around == &page ? field : nullptr)));
}

void returnToField(UIViewController& page) {
    const auto left = page.attached(fieldLeftKey).value<QPointer<QObject>>();
    // Forgotten before the checks, so a field is returned to once at most.
    page.attach(fieldLeftKey, {});
    auto* field = qobject_cast<UIView*>(left.data());
    // The field must still be in a window, and a focus that somebody else has taken meanwhile is
    // not stolen.
    if (!field || !field->window() || UIResponder::firstResponder()) return;
    UIView* inSight = viewOnScreenAt(UIScreen::mainScreen().bounds().center());
    const ByHand byHand(false);
    if (coverAround(inSight) == coverAround(field)) field->becomeFirstResponder(); // no question lies over it
}
}

UIViewController::UIViewController() = default;

UIViewController::~UIViewController() {
    // View and children may be held elsewhere and outlive the controller, so their plain pointers
    // to it are cleared.
    if (view_) view_->setController(nullptr);
    for (const auto& child : std::as_const(children))
        child->parent_ = nullptr;
}

// The view

UIView* UIViewController::view() {
    // view_ is set before viewDidLoad() runs, so that hook may call view(). An override of
    // loadView() must call setView() first, as view() would start loading all over again.
    if (view_) return view_.get();
    loadView();
    // Steps in when loadView() has set nothing, for instance because the named layout file was not
    // found.
    if (!view_) setView(make<UIView>(UIScreen::mainScreen().bounds()));
    const ByHand byHand(false); // what a page loads is its own affair
    viewDidLoad();
    return view_.get();
}

void UIViewController::setView(const Ref<UIView>& view) {
    if (view_ == view) return;
    // The old view is let go first, so that it does not go on reporting window changes to this
    // controller.
    if (view_) view_->setController(nullptr);
    view_ = view;
    if (view_) view_->setController(this);
}

void UIViewController::loadView() {
    // A scene comes first, then the layout file named by nibName_, then one named like the class
    // if it exists, and last an empty view of the screen's size.
    if (scene) return scene->loadView(*this, sceneElement);
    const QString name = nibName_.isEmpty() && LayoutFile::exists(className()) ? className() : nibName_;
    if (name.isEmpty()) return setView(make<UIView>(UIScreen::mainScreen().bounds()));
    if (const auto file = LayoutFile::named(name)) file->loadOwner(*this);
}

UIResponder* UIViewController::nextResponder() const {
    // The view's next responder is this controller, so the chain must go on behind the view;
    // answering with the view itself would make a ring.
    if (UIView* around = view_ ? view_->superview() : nullptr) return around;
    return parent_;
}

// Titles

void UIViewController::setTitle(const QString& title) {
    // Items not made yet need no telling: they take title_ when first asked for.
    title_ = title;
    if (navigationItem_) navigationItem_->setTitle(title);
    if (tabBarItem_) tabBarItem_->setTitle(title);
    emit titleChanged();
}

UINavigationItem* UIViewController::navigationItem() {
    if (!navigationItem_) navigationItem_ = make<UINavigationItem>(title_);
    return navigationItem_.get();
}

UITabBarItem* UIViewController::tabBarItem() {
    if (!tabBarItem_) tabBarItem_ = make<UITabBarItem>(title_, UIImage());
    return tabBarItem_.get();
}

// Appearance

void UIViewController::viewWillMove(bool ontoScreen) {
    const bool isThere = appearance == Appearing || appearance == Appeared;
    // Also drops repeated news, such as a move from one window straight to another while the page
    // is there.
    if (appearanceIsManaged || ontoScreen == isThere) return;
    const ByHand byHand(false);
    appearance = ontoScreen ? Appearing : Disappearing;
    // Takes over the parent's animation only while the parent is in a managed transition.
    appearanceIsAnimated = parent_ && parent_->appearanceIsManaged && parent_->appearanceIsAnimated;
    if (ontoScreen)
        viewWillAppear(appearanceIsAnimated);
    else
        viewWillDisappear(appearanceIsAnimated);
}

void UIViewController::viewDidMove() {
    if (appearanceIsManaged) return;
    // Disappearing ends at once, whereas appearing waits for a queued call, so that the code
    // adding the view can finish first.
    if (appearance == Disappearing) return endAppearanceTransition();
    // A child has appeared together with its parent; every page first gets its final place.
    if (appearance != Appearing || (parent_ && parent_->appearance == Appearing)) return;
    QMetaObject::invokeMethod(this, &UIViewController::finishAppearance, Qt::QueuedConnection);
}

void UIViewController::finishAppearance() {
    // The page may have left, or a managed transition may have begun, since the call was queued.
    if (appearanceIsManaged || appearance != Appearing) return;
    view()->layoutIfNeeded();
    endAppearanceTransition();
}

void UIViewController::beginAppearanceTransition(bool isAppearing, bool animated) {
    const bool isThere = appearance == Appearing || appearance == Appeared;
    // A transition can be turned round half way: from Disappearing it goes straight to Appearing,
    // with no viewDidDisappear() in between.
    if (isAppearing == isThere) return;
    const ByHand byHand(false);
    loadViewIfNeeded();
    appearance = isAppearing ? Appearing : Disappearing;
    appearanceIsManaged = true;
    appearanceIsAnimated = animated;
    if (isAppearing && animated) TypedAhead::pageComes(*this);
    if (isAppearing)
        viewWillAppear(animated);
    else
        viewWillDisappear(animated);
    // Comes after viewWillDisappear(), so a page that gives up the focus there is not returned to
    // its field.
    if (!isAppearing) keepField(*this);
    for (const auto& child : QList(children)) {
        // isViewLoaded() is asked first because view() would load the child. Children whose views
        // lie elsewhere are not on show and are left out.
        if (child->isViewLoaded() && child->view()->isDescendantOf(view()))
            child->beginAppearanceTransition(isAppearing, animated);
    }
}

void UIViewController::endAppearanceTransition() {
    const ByHand byHand(false);
    TypedAhead::pageHasCome(*this);
    appearanceIsManaged = false;
    if (appearance == Appearing) {
        // The stage is set before the hooks run, so they already see the final state.
        appearance = Appeared;
        setNeedsStatusBarAppearanceUpdate();
        if (isLandscape(UIScreen::mainScreen().orientation())) ScreenRotation::followPageOnTop();
        viewDidAppear(appearanceIsAnimated);
        // Comes after viewDidAppear(), so a field that the page focuses there has precedence.
        returnToField(*this);
        Accessibility::pageCame(*this);
    } else if (appearance == Disappearing) {
        appearance = Disappeared;
        viewDidDisappear(appearanceIsAnimated);
    } else {
        // With no transition under way, the children are not touched either.
        return;
    }
    for (const auto& child : QList(children)) {
        // Takes in children begun by beginAppearanceTransition() as well as those whose
        // viewDidMove() left the ending to their parent.
        if (child->appearance == Appearing || child->appearance == Disappearing)
            child->endAppearanceTransition();
    }
}

void UIViewController::setNeedsStatusBarAppearanceUpdate() {
    // The status bar changes with an animation if the caller is inside one.
    UIApplication::sharedApplication().updateStatusBar(UIView::isInAnimation());
}

void UIViewController::attemptRotationToDeviceOrientation() { ScreenRotation::followPageOnTop(); }

// Containers

void UIViewController::addChildViewController(const Ref<UIViewController>& child) {
    if (!child || child->parent_ == this) return;
    // Keeps the child alive while its former parent drops it from the list.
    const Ref<UIViewController> added = child;
    // The child still has its old parent during this call. didMoveToParentViewController() is not
    // called here, unlike in removeFromParentViewController(), which in turn does not call the
    // will-hook.
    added->willMoveToParentViewController(this);
    if (added->parent_) added->parent_->children.removeOne(added);
    added->parent_ = this;
    children.append(added);
}

void UIViewController::removeFromParentViewController() {
    if (!parent_) return;
    std::exchange(parent_, nullptr)->children.removeOne(this);
    didMoveToParentViewController(nullptr);
}

UIViewController* UIViewController::outermost() {
    // A controller without a parent is its own outermost.
    UIViewController* controller = this;
    while (controller->parent_)
        controller = controller->parent_;
    return controller;
}

UINavigationController* UIViewController::navigationController() {
    // Starts at the parent, so a navigation controller gets the one around it, never itself; the
    // nearest wins.
    for (UIViewController* around = parentViewController(); around; around = around->parentViewController()) {
        if (auto* container = qobject_cast<UINavigationController*>(around)) return container;
    }
    return nullptr;
}

#include "moc_UIViewController.cpp"
