#pragma once

#include "platform/ui/UIView.h"

// From now on the views, a member of the owner, show its property "model". Without a model they stay as they
// are.
void bindViewsToModel(UIView* owner, const QList<Ref<UIView>>& views);

// A view without code: those in it that its layout file gives the outlet bindViews show the model.
class ZQ50BindableView : public UIView {
    Q_OBJECT
    FIELD(QList<Ref<UIView>>, bindViews)
    OBSERVED(QVariant, model, setModel)
public:
    using UIView::UIView;
    void awakeFromNib() override;
};
