/*
 * Makes the items of a navigation bar from an image, a title or a view, and the spaces between
 * them. The variants with images end in itemWithView, which wraps a button. Who receives the tap
 * depends on the variant: the item passes it on, or the button has its own target.
 */
#pragma once

#include "app/ZQFramework/Category/UIButtonZQ.h"
#include "platform/core/Command.h"
#include "platform/ui/UIBarButtonItem.h"

// What navigation bars are filled with.
Ref<UIBarButtonItem> itemWithImage(const UIImage& image);
void setCommand(UIBarButtonItem* item, const Ref<Command>& command); // a tap runs it, in place of any action
// Has no action yet; one is set on the item afterwards.
inline Ref<UIBarButtonItem> itemWithImageName(const QString& name) {
    return itemWithImage(UIImage::imageNamed(name));
}

inline Ref<UIBarButtonItem> itemWithTitle(const QString& title) { return make<UIBarButtonItem>(title); }
Ref<UIBarButtonItem> itemWithTitle(const QString& title, QObject* target, UIBarButtonItem::Action action);

inline Ref<UIBarButtonItem> itemWithView(const Ref<UIView>& view) { return make<UIBarButtonItem>(view); }

// Target and action go to the button here, not to the item as in itemWithTitle.
template <typename Target, typename Function>
Ref<UIBarButtonItem> itemWithNormalImageName(const QString& normal, const QString& highlighted,
                                             const QString& selected, Target* target, Function action) {
    return itemWithView(buttonWithNormalImageName(normal, highlighted, selected, target, std::move(action)));
}
// Leaves the names of the highlighted and selected images empty. The one-argument
// itemWithImageName differs in that its item receives the tap.
template <typename Target, typename Function>
Ref<UIBarButtonItem> itemWithImageName(const QString& name, Target* target, Function action) {
    return itemWithNormalImageName(name, {}, {}, target, std::move(action));
}

// Pulls the outermost item towards the screen's edge.
inline Ref<UIBarButtonItem> spacerWithWidth(double width) { return UIBarButtonItem::fixedSpace(-width); }
// The width changes sign in spacerWithWidth, so this is a fixed space of -6.
inline Ref<UIBarButtonItem> spacer() { return spacerWithWidth(6); }
