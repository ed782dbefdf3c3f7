/*
 * Connects a view's property "model" to the views bound to it: a new model is passed to
 * updateWithModel for each of them.
 */
#include "app/ZQ50UI/Bind/ZQ50BindableView.h"

#include "app/ZQ50UI/Bind/UIViewBind.h"
#include "platform/core/Classes.h"
#include "platform/core/Properties.h"

REGISTER_CLASS(ZQ50BindableView)

void bindViewsToModel(UIView* owner, const QList<Ref<UIView>>& views) {
    // The list is captured by reference, so it must live as long as the observation. In return,
    // views put into it later are updated too.
    observe(owner, "model", owner, [&views](const QVariant& model) {
        // A reference type can be a valid QVariant and yet hold no object, so that is tested as
        // well.
        if (model.isNull() || (RefType::of(model.metaType()) && !objectIn(model))) return;
        for (const Ref<UIView>& view : views)
            updateWithModel(view.get(), model);
    });
}

void ZQ50BindableView::awakeFromNib() {
    // The base class wakes first, then the outlets from the layout file are bound.
    UIView::awakeFromNib();
    bindViewsToModel(this, bindViews);
}

#include "moc_ZQ50BindableView.cpp"
