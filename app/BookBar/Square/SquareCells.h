#pragma once

#include "app/ZQ50API/Bar/BarSquare.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UIImageView.h"
#include "platform/ui/UILabel.h"
#include "platform/ui/components/TagCloudView.h"

// The rows of the square beside SquareCell_list. Their nibs have a hyphen for the underscore.

// Its model is a BarContentModel.
class SquareCell_bigPic : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, barImageView)
    FIELD(Ref<UILabel>, barNameLabel)
    FIELD(Ref<UILabel>, recommendLabel)
public:
    void setModel(const QVariant& model) override;
};

// The picture above a module's other bars. Its model is a BarContentModel.
class SquareCell_bigSmallPic : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, barImageView)
    FIELD(Ref<UILabel>, barNameLabel)
    FIELD(Ref<UILabel>, activityLabel)
public:
    void setModel(const QVariant& model) override;
};

// Up to six bars, which it opens itself. Its model is the list of them.
class SquareCell_smallPic : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(QList<Ref<UIImageView>>, barImageViews)
    FIELD(QList<Ref<UILabel>>, barNameLabels)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

private:
    void pushToSquareVC(int position);

    QList<Ref<BarContentModel>> bars;
};

// Tags, whose bars it opens itself. Its model is a list of TagContentModel.
class TagViewCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<TagCloudView>, tagView)
public:
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;

private:
    QList<Ref<TagContentModel>> tags;
};

// A module's name, with "更多" for one of bars.
class SquareSectionHeader : public UIView {
    Q_OBJECT
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UIButton>, moreButton)
public:
    void show(const Ref<ModuleModel>& module, bool hasMore);
    Q_SLOT void moreBookBarAction();

private:
    Ref<ModuleModel> module;
};

void openBarFromSquare(const BarContentModel& bar);
