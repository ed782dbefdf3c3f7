/*
 * Makes the labels, buttons and items of a plan's navigation bar and sets them on a page. An item
 * is a button in a wrapper, and makeLight joins the title and the colour; left items are set by a
 * call of their own.
 */
#include "app/Shared/Plans/PlanBars.h"

#include "app/ZQFramework/Category/UIBarButtonItemFactory.h"
#include "platform/ui/Look.h"
#include "platform/ui/UILabel.h"

Ref<UILabel> PlanBars::titleLabel(const QString& title, const QSizeF& size) {
    // The frame comes from the size alone, not from the text, which is centred in it.
    const auto label = make<UILabel>(QRectF({}, size));
    label->setText(title);
    label->setFont(UIFont::systemFontOfSize(Look::titleSize));
    label->setTextColor(textColor);
    label->setTextAlignment(NSTextAlignment::Center);
    return label;
}

Ref<UIButton> PlanBars::button(const QString& image, const QString& label, QObject* owner,
                               const Block& action) {
    const auto button = buttonWithNormalImageName(image, {}, {}, owner, action);
    button->accessibilityLabel = label;
    button->touchOutsets = makeInsets(12, 8, 12, 8);
    return button;
}

Ref<UIBarButtonItem> PlanBars::item(const QString& image, const QString& label, QObject* owner,
                                    const Block& action) {
    return itemWithView(button(image, label, owner, action));
}

void PlanBars::setLeftItems(ZQViewController& page, const UINavigationItem::Items& items) {
    // Callers pass only their own items; the spacer that goes before them is added here, so they
    // shouldn't bring one.
    page.navigationItem()->setLeftBarButtonItems(UINavigationItem::Items{spacerWithWidth(12)} + items);
}

void PlanBars::setColor(ZQViewController& page, const QColor& color) {
    // A page may have no bar of its own to colour, as when it is embedded in another; the colour
    // is then dropped.
    if (UIView* background = page.navigationBarBackground()) background->setBackgroundColor(color);
}

void PlanBars::makeLight(ZQViewController& page, const QString& title, const QColor& color) {
    page.navigationItem()->setTitleView(titleLabel(title));
    setColor(page, color);
}
