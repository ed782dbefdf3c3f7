/*
 * Lays a dark panel with an indicator, a label and a details label over a view. The constructor
 * starts with a turning wheel; setMode() and setCustomView() exchange the indicator, and each such
 * change or a new text asks for layout. layoutSubviews() then measures the parts that have
 * something to show, sizes the panel around them and stacks them in its middle. show() makes the
 * HUD a subview, and hide() removes it at once or after an animation.
 */
#include "platform/ui/components/ProgressHUD.h"

#include "platform/core/Queue.h"
#include "platform/ui/Accessibility.h"
#include "platform/ui/Look.h"
#include "platform/ui/UIActivityIndicatorView.h"

namespace {
constexpr double padding = 16;
constexpr double leastSide = 72; // of the panel around an indicator
constexpr double leastTextWidth = 96;
constexpr double duration = 0.2;
constexpr double zoomedOut = 0.6;

Ref<UILabel> makeLabel(const UIFont& font) {
    const auto label = make<UILabel>();
    label->setFont(font);
    label->setTextColor(Qt::white);
    label->setTextAlignment(NSTextAlignment::Center);
    label->setNumberOfLines(0);
    return label;
}
}

ProgressHUD::ProgressHUD()
    : panel_(make<UIView>()),
      label_(makeLabel(UIFont::boldSystemFontOfSize(Look::headingSize))),
      detailsLabel_(makeLabel(UIFont::boldSystemFontOfSize(Look::detailSize))) {
    setAutoresizingMask(FlexibleWidth | FlexibleHeight);
    panel_->setCornerRadius(10);
    setPanelOpacity(0.8);
    addSubview(panel_);
    panel_->addSubview(label_);
    panel_->addSubview(detailsLabel_);
    setMode(Indeterminate);
    for (UILabel* text : {label(), detailsLabel()})
        QObject::connect(text, &UILabel::textChanged, this, &UIView::setNeedsLayout);
}

void ProgressHUD::setPanelOpacity(double opacity) {
    panel_->setBackgroundColor(QColor::fromRgbF(0, 0, 0, opacity));
}

void ProgressHUD::setMode(Mode mode) {
    // Text takes the indicator away. CustomView passes the present one back in, which changes
    // nothing: the view itself comes through setCustomView().
    if (mode != Indeterminate) return setCustomView(mode == Text ? nullptr : indicator);
    const auto wheel = make<UIActivityIndicatorView>(UIActivityIndicatorView::WhiteLarge);
    wheel->sizeToFit();
    wheel->startAnimating();
    setCustomView(wheel);
}

void ProgressHUD::setCustomView(const Ref<UIView>& view) {
    if (view == indicator) return;
    if (indicator) indicator->removeFromSuperview();
    indicator = view;
    if (view) panel_->addSubview(view);
    setNeedsLayout();
}

void ProgressHUD::show(UIView* view, bool animated) {
    setFrame(view->bounds());
    view->addSubview(this);
    Accessibility::messageCame(*this);
    if (!animated) return;
    // Keeps the starting values from being animated themselves when show() is called inside
    // another animation.
    UIView::performWithoutAnimation([this] {
        setAlpha(0);
        if (animationType == Zoom) panel_->setTransform(QTransform::fromScale(zoomedOut, zoomedOut));
    });
    // It keeps touches from the view also while it comes.
    UIView::animate(duration, 0, AllowUserInteraction, [this] {
        setAlpha(1);
        panel_->setTransform({});
    });
}

void ProgressHUD::hide(bool animated) {
    if (!animated) return removeFromSuperview();
    // latestIn() passes over a HUD from here on, though it is still a subview until the animation
    // ends.
    if (std::exchange(leaving, true)) return;
    // While it fades, touches already go to the view below.
    setUserInteractionEnabled(false);
    UIView::animate(
        duration,
        [this] {
            setAlpha(0);
            if (animationType == Zoom) panel_->setTransform(QTransform::fromScale(zoomedOut, zoomedOut));
        },
        [self = Ref(this)](bool) { self->removeFromSuperview(); });
}

// If an animated hide() has begun by then, the later one does nothing.
void ProgressHUD::hideAfter(double seconds) {
    mainQueueAfter(seconds, this, [this] { hide(true); });
}

void ProgressHUD::hideAllIn(UIView* view, bool animated) {
    // Goes through a copy, since hiding without animation removes the HUD from the view's list
    // during the loop.
    for (const Ref<UIView>& subview : QList(view->subviews())) {
        if (auto hud = qobject_cast<ProgressHUD*>(subview.get())) hud->hide(animated);
    }
}

void ProgressHUD::layoutSubviews() {
    UIView::layoutSubviews();
    const double widest = width() - 2 * (Look::margin + padding);
    const QList<UIView*> parts{indicator.get(), label(), detailsLabel()};
    // Has one entry for each part, also for a missing or empty one, so that sizes[0] is the
    // indicator's.
    QList<QSizeF> sizes;
    QSizeF content(0, 0);
    for (UIView* part : parts) {
        auto text = qobject_cast<UILabel*>(part);
        const bool isShown = part && (!text || !text->text().isEmpty());
        const QSizeF size = !isShown ? QSizeF(0, 0) : text ? text->sizeThatFits({widest, 0}) : part->size();
        sizes << size;
        const double gap = isShown && content.height() > 0 ? Look::gap : 0;
        content = {std::max(content.width(), std::min(size.width(), widest)),
                   content.height() + gap + size.height()};
    }
    const double leastWidth = sizes[0].isEmpty() ? leastTextWidth : leastSide;
    const double panelWidth = std::max(content.width() + 2 * padding, leastWidth);
    // An indicator of 37 by 37 alone needs 37 + 2 * 16 = 69 and gets the least side, 72, both
    // ways. A text of 40 by 20 alone gets a panel 96 wide and 52 high, as height has no minimum
    // without an indicator.
    const double panelHeight = std::max(content.height() + 2 * padding, sizes[0].isEmpty() ? 0 : leastSide);
    // Bounds and center, not the frame: the panel may be scaled by the zoom just now, and a frame
    // doesn't hold its true size then.
    panel_->setBounds({0, 0, std::ceil(panelWidth), std::ceil(panelHeight)});
    panel_->setCenter({bounds().center().x(), bounds().center().y()});

    double y = (panel_->height() - content.height()) / 2;
    for (int i = 0; i < parts.size(); i++) {
        if (!parts[i]) continue;
        parts[i]->setFrame(
            {(panel_->width() - sizes[i].width()) / 2, y, sizes[i].width(), sizes[i].height()});
        // An empty part takes no gap, just as in the sum above; the stack would otherwise sit off
        // the middle.
        if (!sizes[i].isEmpty()) y += sizes[i].height() + Look::gap;
    }
}

#include "moc_ProgressHUD.cpp"
