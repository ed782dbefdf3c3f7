#pragma once

#include "app/BookBar/Create/TagBusiness.h"
#include "app/Services/Posting/Draft.h"
#include "app/ZQFramework/Controller/ZQViewController.h"
#include "platform/ui/UIButton.h"
#include "platform/ui/UITextField.h"
#include "platform/ui/components/TagCloudView.h"

// The third step of creating a bar: up to four tags, recommended ones or the user's own.
class BarTagController : public ZQViewController, public UITextFieldDelegate {
    Q_OBJECT
    FIELD(QString, barName)
    FIELD(QString, barContent)
    FIELD(QString, bookID)
    FIELD(Ref<TagCloudView>, tagView)
    FIELD(Ref<TagCloudView>, customTagView)
    FIELD(Ref<UITextField>, textField)
    FIELD(Ref<UIButton>, nextButton)
public:
    void buildData() override;
    bool textFieldShouldReturn(UITextField* field) override;

    Q_SLOT void textFieldDidChange();
    Q_SLOT void addOwnTag();
    Q_SLOT void goOn();

private:
    void addInternetTag(const QStringList& names);
    void toggleRecommendedTag(int index);
    void showOwnTag(const QString& text);
    void removeOwnTag(int index);
    bool hasRoomOrSayIt() const;
    void setSelected(const Ref<UIButton>& tag, bool isSelected);
    QString covertTagsWithSelectedTag() const;
    void keepTags();
    void takeTags(const QVariantMap& kept);

    const Ref<Draft> draft = Draft::of("newBar");
    const Ref<TagBusiness> tagBusiness = make<TagBusiness>();
    QList<Ref<UIButton>> selectedTags; // of both clouds, in the order of choosing
    QStringList tagsToChoose;          // recommended ones of the draft that aren't there yet
};
