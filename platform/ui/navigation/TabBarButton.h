/*
 * Ties a control to one tab bar item, so that a change in either leads to the same refresh.
 */
#pragma once

#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/UITabBarItem.h"

// One tab of a tab bar.
class TabBarButton : public UIControl {
    Q_OBJECT
public:
    explicit TabBarButton(const Ref<UITabBarItem>& item);

    UITabBarItem* item() const { return item_.get(); }
    void refresh();
    void layoutSubviews() override;

protected:
    // Picture, colors and title attributes depend on the state, so a new state needs the whole
    // refresh.
    void stateChanged() override { refresh(); }

private:
    Ref<UITabBarItem> item_;
    Ref<UIImageView> picture;
    Ref<UILabel> title;
    Ref<UILabel> badge;
};
