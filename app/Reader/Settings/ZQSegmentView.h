#pragma once

#include "platform/core/Weak.h"
#include "platform/ui/UIButton.h"

class ZQSegmentView;

class ZQSegmentViewDelegate {
public:
    virtual ~ZQSegmentViewDelegate() = default;
    virtual void segmentViewDidClickSegmentIndex(ZQSegmentView* view, int index) = 0;
};

// One choice of a few, side by side. The chosen segment takes no taps.
class ZQSegmentView : public UIView {
    Q_OBJECT
public:
    static constexpr int firstTag = 10; // of the segments' buttons

    ZQSegmentView(const QRectF& frame, int segmentCount, const QColor& normalColor,
                  const QColor& selectedColor, const QColor& normalTitleColor,
                  const QColor& selectedTitleColor);

    void setDelegate(const Weak<ZQSegmentViewDelegate>& newDelegate) { delegate = newDelegate; }
    void setTitleArray(const QStringList& titles);
    void setTitleFont(const UIFont& font);
    int segmentCount() const { return segments.size(); }

    // The segment that is chosen at first; taps don't change it.
    int selectedIndex() const { return selectedIndex_; }
    void setSelectedIndex(int index);
    UIButton* selectedButton() const { return tapped; } // null until the first tap

    void layoutSubviews() override;

private:
    void initButtonView(int count);
    void showChosen(int index);
    void buttonDidClick(UIButton* button);

    QColor normalColor, selectedColor, normalTitleColor, selectedTitleColor;
    QList<Ref<UIButton>> segments;
    QList<Ref<UIView>> dividers;
    Weak<ZQSegmentViewDelegate> delegate;
    int selectedIndex_ = 0;
    UIButton* tapped = nullptr;
};
