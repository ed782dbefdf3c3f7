/*
 * Registers further attributes for layout files during static initialisation, by way of a constant
 * whose value is not used. add turns a setter, given as a template argument, into a handler that
 * takes the attribute's text. An object that is not a UIView is passed over.
 */
#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "app/ZQFramework/Category/UIView/Inspectable.h"
#include "app/ZQFramework/Category/UIView/XibReuse.h"
#include "platform/core/Properties.h"
#include "platform/ui/layoutfiles/LayoutFile.h"

// What layout files may say of every view, beside its properties.
namespace {
template <auto set>
void add(const QString& name) {
    LayoutFile::addAttribute(name, [](Object& object, const QString& text) {
        auto view = qobject_cast<UIView*>(&object);
        // Decided at compile time: a setter that accepts a QString gets the text as it stands,
        // another gets it as a number, which is 0 for text that is none.
        if constexpr (std::is_invocable_v<decltype(set), UIView*, const QString&>)
            view ? set(view, text) : void();
        else
            view ? set(view, text.toDouble()) : void();
    });
}

[[maybe_unused]] const bool areAdded = [] {
    add<[](UIView* view, const QString& text) { setContent(view, text); }>("content");
    add<[](UIView* view, const QString& text) { setContentAsAttributedString(view, truthOf(text)); }>(
        "contentAsAttributedString");
    add<[](UIView* view, const QString& text) { setVisible(view, truthOf(text)); }>("visible");
    add<&setNibFile>("nibFile");
    add<&setCornerTopLeftRadius>("cornerTopLeftRadius");
    add<&setCornerTopRightRadius>("cornerTopRightRadius");
    add<&setCornerBottomLeftRadius>("cornerBottomLeftRadius");
    add<&setCornerBottomRightRadius>("cornerBottomRightRadius");
    return true;
}();
}
