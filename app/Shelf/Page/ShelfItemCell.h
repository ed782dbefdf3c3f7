#pragma once

#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UIGestureRecognizer.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// One place on the shelf: a picture with a name and a line below it. While the user chooses books, a mark
// tells which ones are chosen.
class ShelfItemCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UIView>, bookView) // the picture with its shadow
    FIELD(Ref<UILabel>, nameLabel)
    FIELD(Ref<UILabel>, stateLabel)
    FIELD(Ref<UIImageView>, selectedIndicator)
public:
    static constexpr double captionHeight = 50; // of all that stands below the picture in the grid
    static constexpr double rowHeight = 94;     // in the list

    std::function<void()> longPressHandler;

    void showChoice(bool isChoosing, bool isChosen);

    Q_SLOT void longPressed(UIGestureRecognizer* press);

    void setHighlighted(bool isHighlighted) override;
    void layoutSubviews() override;
};
