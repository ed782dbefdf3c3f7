#pragma once

#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UIImageView.h"

// One of the seller's ready-made pictures, marked when it is chosen.
class DefaultImageCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, picture)
    FIELD(Ref<UIView>, mark)
};
