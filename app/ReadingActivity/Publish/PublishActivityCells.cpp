/*
 * Fills the cells of the publishing page and passes their edits and appearance on as events. The
 * description and picture cells tell when a model is set, which lets the page take hold of their
 * views and put kept content into them.
 */
#include "app/ReadingActivity/Publish/PublishActivityCells.h"

#include "app/ReadingActivity/Publish/PostActivityBusiness.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Category/UIColorZQ.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ActivityDescCell)
REGISTER_CLASS(ActivityAddPicCell)
REGISTER_CLASS(ActivitySettingCell)

void followActivityText(ZQEXTextView& input, const std::function<void(const QString&)>& edited) {
    // The block holds its own copy of the callback, as it is called long after this function has
    // returned.
    input.textViewEditingChangedBlock = [edited](ZQEXTextView* view, const QString& text) {
        view->setTextColor(UIColor::zqBlackColor());
        edited(text);
    };
    input.textViewInputExceedMaxLengthBlock = [](ZQEXTextView*, qint64 limit) {
        ZQHUD::tipWithMessage(QString("最多只能输入%1个字哦！").arg(limit));
    };
}

void ActivityDescCell::awakeFromNib() {
    ZQ50TableViewCell::awakeFromNib();
    followActivityText(*descTextView, [this](const QString& text) { notifyEvent(Edited, text); });
}

void ActivityDescCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    // A template cell only serves to measure the row, so it stays silent. Otherwise the page would
    // take the text view of a cell that is never on screen.
    if (!isTemplateLayoutCell) notifyEvent(Shown);
}

void ActivityAddPicCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    if (!isTemplateLayoutCell) notifyEvent(Shown);
}

void ActivitySettingCell::setModel(const QVariant& model) {
    ZQ50TableViewCell::setModel(model);
    const auto setting = refIn<ActivitySetting>(model);
    // Without an ActivitySetting the cell keeps what it showed before.
    if (!setting) return;
    iconImageView->setImage(UIImage::imageNamed(setting->iconName));
    titleLabel->setText(setting->title);
    titleLabel->setTextColor(setting->titleColor);
    subTitleLabel->setText(setting->subTitle);
    subTitleLabel->setTextColor(setting->subTitleColor);
    setSep_insets(setting->isLastRow ? "0,0" : "10,10");
}

#include "moc_PublishActivityCells.cpp"
