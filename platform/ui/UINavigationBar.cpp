/*
 * Draws a bar from a background, which reaches up behind the status bar, and one content view
 * built from the last item of the list. In a step between pages a second content view lies beside
 * the first: beginTransition() makes it, showTransition() moves both, and endTransition() keeps
 * one and removes the other. setItems() and beginTransition() first end a step that is still open,
 * so at most two contents exist. New title attributes and a new back indicator reach both through
 * styleChanged().
 */
#include "platform/ui/UINavigationBar.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"
#include "platform/ui/navigation/NavigationBarContent.h"

REGISTER_CLASS(UINavigationBar)

namespace {
constexpr double statusBarRoom = 20;
}

UINavigationBar::UINavigationBar(const QRectF& frame)
    : UIView(frame),
      background(make<UIView>()),
      backgroundPicture(make<UIImageView>()),
      shadow(make<UIImageView>()),
      backIndicator(UIImage::imageNamed("navigation_back")) {
    background->setBackgroundColor(Look::surface());
    background->setUserInteractionEnabled(false);
    background->addSubview(backgroundPicture);
    shadow->setBackgroundColor(Look::separator());
    background->addSubview(shadow);
    addSubview(background);
}

UINavigationBar::~UINavigationBar() = default;

Ref<NavigationBarContent> UINavigationBar::makeContent(const Items& items) {
    if (items.isEmpty()) return nullptr;
    // The back image needs a page to go back to: one item gives none, two or more give
    // backIndicator.
    const UIImage backImage = items.size() > 1 ? backIndicator : UIImage();
    auto made =
        make<NavigationBarContent>(items.last(), NavigationBarContent::Style{titleAttributes, backImage});
    connect(made.get(), &NavigationBarContent::backTapped, this, &UINavigationBar::backTapped);
    made->setFrame(bounds());
    addSubview(made);
    return made;
}

void UINavigationBar::setItems(const Items& items) {
    // Runs before the comparison, so an open step is taken back even when the list is the same.
    endTransition(false);
    if (items_ == items) return;
    items_ = items;
    if (content) content->removeFromSuperview();
    content = makeContent(items);
}

void UINavigationBar::styleChanged() {
    const auto apply = [this](const Ref<NavigationBarContent>& shown, const Items& items) {
        if (shown) shown->setStyle({titleAttributes, items.size() > 1 ? backIndicator : UIImage()});
    };
    apply(content, items_);
    apply(comingContent, comingItems);
}

void UINavigationBar::setTranslucent(bool isTranslucent) {
    if (std::exchange(translucent, isTranslucent) != isTranslucent) emit translucentChanged();
}

void UINavigationBar::setBackgroundImage(const UIImage& image) {
    backgroundImage_ = image;
    backgroundPicture->setImage(image);
    background->setBackgroundColor(image ? QColor() : Look::surface());
}

void UINavigationBar::setShadowImage(const UIImage& image) {
    shadowImage_ = image;
    shadow->setImage(image);
    shadow->setBackgroundColor(image ? QColor() : Look::separator());
    // The height of the shadow comes from the image, so a new image needs a new layout.
    setNeedsLayout();
}

void UINavigationBar::setTitleTextAttributes(const QVariantMap& attributes) {
    titleAttributes = attributes;
    styleChanged();
}

void UINavigationBar::setBackIndicatorImage(const UIImage& image) {
    backIndicator = image;
    styleChanged();
}

void UINavigationBar::layoutSubviews() {
    UIView::layoutSubviews();
    const double width = bounds().width(), height = bounds().height();
    background->setFrame({0, -statusBarRoom, width, height + statusBarRoom});
    backgroundPicture->setFrame(background->bounds());
    const double line = shadowImage_ ? shadowImage_.size().height() : Look::hairline;
    // In the background's coordinates, which begin 20 above the bar: with a height of 44 this is y
    // = 64, the bar's lower edge.
    shadow->setFrame({0, height + statusBarRoom, width, line});
    for (const auto& shown : {content, comingContent}) {
        if (shown) shown->setFrame(bounds());
    }
}

// Steps between pages

void UINavigationBar::beginTransition(const Items& items, bool forward) {
    endTransition(false);
    comesForward = forward;
    comingItems = items;
    comingContent = makeContent(items);
    if (comingContent) comingContent->layoutIfNeeded();
    showTransition(0);
}

void UINavigationBar::showTransition(double part) {
    // Half the bar's width, with a sign for the direction. Forward at width 320 and part 0.25, the
    // old content is at -40 with 0.75 and the coming one at 120 with 0.25.
    const double way = (comesForward ? 1 : -1) * bounds().width() / 2;
    if (content) content->showStep(-way * part, 1 - part);
    if (comingContent) comingContent->showStep(way * (1 - part), part);
}

void UINavigationBar::endTransition(bool completed) {
    // Emptied first, so that styleChanged() below restyles only the content that stays.
    const auto coming = std::exchange(comingContent, nullptr);
    if (coming && completed) {
        items_ = comingItems;
        if (content) content->removeFromSuperview();
        content = coming;
    } else if (coming) {
        coming->removeFromSuperview();
        styleChanged(); // takes back the views that both show
    }
    comingItems.clear();
    if (!content) return;
    content->showStep(0, 1);
}

#include "moc_UINavigationBar.cpp"
