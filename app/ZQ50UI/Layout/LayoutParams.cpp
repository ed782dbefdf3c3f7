#include "app/ZQ50UI/Layout/LayoutParams.h"

#include <unordered_map>

namespace {
// Beside the views, so that those which take no part carry nothing. Outlives them all.
std::unordered_map<const QObject*, LayoutParams>& allLayoutParams() {
    static auto* const all = new std::unordered_map<const QObject*, LayoutParams>;
    return *all;
}

int layoutModeOf(const UIView* view) {
    const auto found = allLayoutParams().find(view);
    return found == allLayoutParams().end() ? LayoutParams::NoContainer : found->second.layoutMode;
}
}

LayoutParams& layoutParams(UIView* view) {
    const auto [entry, isNew] = allLayoutParams().try_emplace(view);
    if (isNew)
        QObject::connect(view, &QObject::destroyed, [](QObject* gone) { allLayoutParams().erase(gone); });
    return entry->second;
}

bool isLayoutContainer(const UIView* view) { return layoutModeOf(view) != LayoutParams::NoContainer; }

void UIViewHacker::install() {
    UIView::setLayoutHook([](UIView& view) {
        const int mode = layoutModeOf(&view);
        if (mode == LayoutParams::Linear) linearLayoutSubviews(view);
        if (mode == LayoutParams::Relative) relativeLayoutSubviews(view);
    });
}
