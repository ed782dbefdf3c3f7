/*
 * Describes one entry of a bar and makes its button only when view() is first asked for it.
 * Setters for what the button shows store their value and call refresh(), which copies the whole
 * state to the button, or does nothing while there is none. A tap comes back from the button
 * through send() to the action.
 */
#include "platform/ui/UIBarButtonItem.h"

#include "platform/core/Classes.h"
#include "platform/ui/Look.h"

REGISTER_CLASS(UIBarButtonItem)

namespace {
// A static inside a function is built at first use, so it does not depend on the order in which
// files are initialized.
StateValues<QVariantMap>& sharedAttributes() {
    static StateValues<QVariantMap> shared;
    return shared;
}
}

UIBarButtonItem::UIBarButtonItem(const QString& title, Style style) : style(style), title_(title) {}
UIBarButtonItem::UIBarButtonItem(const UIImage& image, Style style) : style(style), image_(image) {}
UIBarButtonItem::UIBarButtonItem(const Ref<UIView>& customView) : customView_(customView) {}

Ref<UIBarButtonItem> UIBarButtonItem::fixedSpace(double width) {
    auto item = make<UIBarButtonItem>();
    item->space = FixedSpace;
    item->width = width;
    return item;
}

Ref<UIBarButtonItem> UIBarButtonItem::flexibleSpace() {
    auto item = make<UIBarButtonItem>();
    item->space = FlexibleSpace;
    return item;
}

void UIBarButtonItem::setTitle(const QString& title) {
    title_ = title;
    refresh();
}

void UIBarButtonItem::setImage(const UIImage& image) {
    image_ = image;
    refresh();
}

// Nothing is announced here: the new view appears when view() is asked again.
void UIBarButtonItem::setCustomView(const Ref<UIView>& view) { customView_ = view; }

void UIBarButtonItem::setEnabled(bool isEnabled) {
    enabled = isEnabled;
    refresh();
}

void UIBarButtonItem::setTintColor(const QColor& color) {
    tintColor_ = color;
    refresh();
}

void UIBarButtonItem::setTarget(QObject* newTarget, Action newAction) {
    target = newTarget;
    action = std::move(newAction);
}

void UIBarButtonItem::send() {
    // The target is a QPointer and turns null when its object is destroyed; the action is then not
    // run.
    if (enabled && target && action) action(this);
}

void UIBarButtonItem::setTitleTextAttributes(const QVariantMap& attributes, UIControl::State state) {
    titleAttributes.set(attributes, state);
    refresh();
}

void UIBarButtonItem::setSharedTitleTextAttributes(const QVariantMap& attributes, UIControl::State state) {
    // Buttons that already exist take this on only at their next refresh().
    sharedAttributes().set(attributes, state);
}

QVariantMap UIBarButtonItem::attributesFor(UIControl::State state) const {
    QVariantMap attributes = sharedAttributes().shown(state);
    // Inserting a map overwrites equal keys, so the item's own values win: a shared font and
    // colour with an own colour give the shared font and the own colour.
    attributes.insert(titleAttributes.shown(state));
    return attributes;
}

Ref<UIView> UIBarButtonItem::view() {
    if (space != NoSpace) return nullptr;
    // A custom view goes before the button, even if a button was made earlier.
    if (customView_) return customView_;
    if (!button) {
        button = UIButton::buttonWithType(UIButton::System);
        button->addTarget(
            this, [this] { send(); }, UIControl::TouchUpInside);
        // Brings over what the setters stored before there was a button.
        refresh();
    }
    return button;
}

void UIBarButtonItem::refresh() {
    if (!button) return;
    const QVariantMap attributes = attributesFor(UIControl::Normal);
    const auto font = attributes.value(NSFontAttributeName).value<UIFont>();
    // A font from the attributes goes before the style. Only the one for Normal counts, while
    // colours are looked up for three states.
    button->setFont(font            ? font
                    : style == Done ? UIFont::boldSystemFontOfSize(Look::headingSize)
                                    : UIFont::systemFontOfSize(Look::headingSize));
    for (const UIControl::State state : {UIControl::Normal, UIControl::Highlighted, UIControl::Disabled}) {
        const auto color = attributesFor(state).value(NSForegroundColorAttributeName).value<QColor>();
        if (color.isValid()) button->setTitleColor(color, state);
    }
    button->setTitle(image_ ? QString() : title_, UIControl::Normal); // a picture speaks for itself
    button->setImage(image_, UIControl::Normal);
    button->setEnabled(enabled);
    button->setTintColor(tintColor_);
    // Keeps the title for accessibility when a picture has taken its place.
    button->accessibilityLabel = title_;
}

#include "moc_UIBarButtonItem.cpp"
