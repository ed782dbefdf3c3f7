/*
 * Puts a count on a bar item's image and animates its changes. Each value of the signal goes
 * through setBadgeText(), which pops the badge up or hands over to fadeOut(). The stored text runs
 * ahead of the label, which lets a fade that ends late see whether a new count has come.
 */
#include "app/ZQ50UI/Widgets/ZQBadgeBarButtonItem.h"

#include "platform/core/Classes.h"

REGISTER_CLASS(ZQBadgeBarButtonItem)

namespace {
constexpr double small = 0.8;

void spring(const UIView::Changes& changes, const UIView::Completion& completion = {}) {
    UIView::animateWithSpring(0.2, 0, 1, 10, UIView::LayoutSubviews, changes, completion);
}
}

Ref<ZQBadgeBarButtonItem> ZQBadgeBarButtonItem::itemWithImage(const UIImage& image,
                                                              const Signal<QVariant>& badgeSignal) {
    const auto view = make<UIImageView>(image);
    const auto item = make<ZQBadgeBarButtonItem>(Ref<UIView>(view));
    item->picture = view.get();
    // The item holds the image view and the badge weakly; the badge lives on through the view it
    // is made for.
    item->badge = make<BadgeView>(view.get()).get();
    item->badge->setFont(UIFont::fontWithName("FZLTHK--GBK1-0", 10));
    badgeSignal.subscribe(
        item, [item = item.get()](const QVariant& value) { item->setBadgeText(value.toString()); });
    return item;
}

void ZQBadgeBarButtonItem::setBadgeText(const QString& newText) {
    // Without a badge the text isn't even stored.
    if (!badge || newText == text || (newText.isEmpty() && text.isEmpty())) return;
    const bool appears = text.isEmpty();
    text = newText;
    // From nothing to "3" the badge fades in as it grows; from "3" to "4" it just springs from 0.8
    // to full size.
    if (appears) badge->setAlpha(0);
    badge->setTransform(QTransform::fromScale(small, small));
    if (text.isEmpty()) return fadeOut();
    badge->setText(text);
    spring([this] {
        badge->setAlpha(1);
        badge->setTransform({});
    });
}

// The old count is seen until it has gone.
void ZQBadgeBarButtonItem::fadeOut() {
    spring([this] { badge->setAlpha(0); },
           [item = QPointer(this)](bool) {
               // A count that came during the fade must not be wiped, and the item may be gone by
               // now.
               if (item && item->badge && item->text.isEmpty()) item->badge->setText({});
           });
}

void ZQBadgeBarButtonItem::setBadgeFontName(const QString& name) {
    fontName = name;
    updateFont();
}

void ZQBadgeBarButtonItem::setBadgeFontSize(double size) {
    fontSize = size;
    updateFont();
}

void ZQBadgeBarButtonItem::updateFont() {
    // Name and size may be set in either order; the font changes once both are there.
    if (badge && !fontName.isEmpty() && fontSize > 0)
        badge->setFont(UIFont::fontWithName(fontName, fontSize));
}

#include "moc_ZQBadgeBarButtonItem.cpp"
