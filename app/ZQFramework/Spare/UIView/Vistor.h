#pragma once

#include "platform/ui/UIView.h"

// Calls back with the view and all views below it, each before those that it holds, and how deep they lie.
template <typename F>
void visit(UIView* view, const F& vistor, int level = 0) {
    vistor(view, level);
    for (const Ref<UIView>& subview : QList(view->subviews()))
        visit(subview.get(), vistor, level + 1);
}
