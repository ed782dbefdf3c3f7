#pragma once

#include "app/ZQ50API/Bar/BarRecords.h"
#include "platform/ui/UICollectionViewCell.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"

// A bar as a tile: its picture, with its name upon it. Its nib has the name of the class.
class BarCollectionCell : public UICollectionViewCell {
    Q_OBJECT
    FIELD(Ref<UILabel>, barTitleLabel)
    FIELD(Ref<UIImageView>, barImageView)
public:
    const Ref<BarContentModel>& model() const { return bar; }
    void setModel(const Ref<BarContentModel>& model);

private:
    Ref<BarContentModel> bar;
};
