#pragma once

#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UILabel.h"

// An interest, in the colour of its place in the grid.
class ColdStartTagCollectionCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, lblTagName)
public:
    void showTag(const QString& name, int row, bool isChosen);
};
