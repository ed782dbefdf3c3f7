#pragma once

#include "app/ZQ50UI/Bind/UIBProperty.h"
#include "platform/ui/UIImageView.h"

// Fills a view from any model, by the template that it was drawn with. For labels and buttons that is their
// text: a label "{nickName} 加入" shows the model's nickName. Other views get theirs with setContent or in
// the layout file.
void updateWithModel(UIView* view, const QVariant& model);
template <typename T>
void updateWithModel(UIView* view, const Ref<T>& model) {
    updateWithModel(view, QVariant::fromValue(model));
}

QVariant content(UIView* view); // a QString or an NSAttributedString
void setContent(UIView* view, const QVariant& content);
void setContentAsAttributedString(UIView* label, bool asAttributedString); // take the template with its looks

// What an image view shows while its picture loads and when there is none: the image that it had at first,
// until set.
UIImage placeholdImage(UIImageView* view);
void setPlaceholdImage(UIImageView* view, const UIImage& image);

bool visible(const UIView* view); // false until set
void setVisible(UIView* view, bool visible);

// Views that say for themselves what a template without a property's name fills.
class UIBindable {
public:
    virtual ~UIBindable() = default;
    virtual void setDefaultPropertyValue(const UIBProperty& property) = 0;
};
// The text of a label or a button, the picture of an image view, whether a switch is on.
void setDefaultPropertyValue(UIView* view, const UIBProperty& property);
inline QVariant valueForProperty(const UIBProperty& property) {
    return UIBTemplate::valueWithPlaceholders(property.placeholders);
}
