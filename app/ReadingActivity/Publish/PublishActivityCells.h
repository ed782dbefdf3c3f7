#pragma once

#include "app/ReadingActivity/Publish/ZQAddPicView.h"
#include "app/ZQ50UI/Input/ZQEXTextView.h"
#include "app/ZQ50UI/Table/ZQ50TableViewCell.h"
#include "platform/ui/UIImageView.h"

// Hands on each edit, which also takes the marks of rejected words away, and tells when the text is too long.
void followActivityText(ZQEXTextView& input, const std::function<void(const QString& text)>& edited);

class ActivityDescCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ZQEXTextView>, descTextView)
public:
    enum Event { Edited, Shown }; // the first with the text
    void awakeFromNib() override;
    void setModel(const QVariant& model) override;
};

class ActivityAddPicCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<ZQAddPicView>, addPicView)
public:
    enum Event { Shown }; // so that the page has the pictures also when the row is out of sight
    void setModel(const QVariant& model) override;
};

// Its model is an ActivitySetting.
class ActivitySettingCell : public ZQ50TableViewCell {
    Q_OBJECT
    FIELD(Ref<UIImageView>, iconImageView)
    FIELD(Ref<UILabel>, titleLabel)
    FIELD(Ref<UILabel>, subTitleLabel)
public:
    void setModel(const QVariant& model) override;
};
