#pragma once

#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

class UIActivityIndicatorView;

// A panel over a view that tells what is going on or what came of it. It belongs to the view that it lies
// over, and leaves it when it is hidden.
class ProgressHUD : public UIView {
    Q_OBJECT
public:
    enum Mode { Indeterminate, Text, CustomView };
    enum AnimationType { Fade, Zoom };

    ProgressHUD();

    // A new one over the view, as its topmost subview.
    template <typename HUD = ProgressHUD>
    static Ref<HUD> showAddedTo(UIView* view, bool animated) {
        const auto hud = make<HUD>();
        hud->show(view, animated);
        return hud;
    }
    // The latest of a class in the view, not counting those that are leaving; null when there is none.
    template <typename HUD = ProgressHUD>
    static HUD* latestIn(const UIView* view) {
        for (qsizetype i = view->subviews().size() - 1; i >= 0; i--) {
            auto hud = qobject_cast<HUD*>(view->subviews()[i].get());
            if (hud && !hud->leaving) return hud;
        }
        return nullptr;
    }
    static void hideAllIn(UIView* view, bool animated);

    void setMode(Mode mode);
    UIView* customView() const { return indicator.get(); }
    void setCustomView(const Ref<UIView>& view); // in place of the indicator, in its own size
    UILabel* label() const { return label_.get(); }
    UILabel* detailsLabel() const { return detailsLabel_.get(); } // below the label, of any number of lines
    UIView* panel() const { return panel_.get(); }
    void setPanelOpacity(double opacity);
    AnimationType animationType = Fade; // of coming and of leaving, as it is at the time

    void show(UIView* view, bool animated);
    void hide(bool animated);
    void hideAfter(double seconds); // animated

    void layoutSubviews() override;

private:
    Ref<UIView> panel_;
    Ref<UIView> indicator;
    Ref<UILabel> label_;
    Ref<UILabel> detailsLabel_;
    bool leaving = false;
};
