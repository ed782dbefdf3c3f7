#pragma once

#include "app/Services/Posting/Draft.h"
#include "app/UserCenter/PersonalInfo/ZQPersonalInfoBusiness.h"
#include "app/ZQ50UI/Input/TextPicker.h"
#include "app/ZQFramework/Controller/ZQViewController.h"

// sb://UserCenter/ZQPersonalInfoController: the user changes the avatar, the nickname and the introduction.
class ZQPersonalInfoController : public ZQViewController {
    Q_OBJECT
    FIELD(Ref<UIImageView>, avatarView)
    FIELD(Ref<UILabel>, nickNameLabel)
    FIELD(Ref<UILabel>, introductionLabel)
public:
    void buildUI() override;

    Q_SLOT void changeAvatar();
    Q_SLOT void changeNickName();
    Q_SLOT void changeIntroduction();

private:
    void showUser();
    void loadUser();
    void change(TextPicker::Type type, const QString& field, const QString& name, const QString& text,
                int most);
    AsyncTask<> send(const QString& field, const QString& value);

    QMap<QString, Ref<Draft>> sent; // by their fields; the next try begins with what has failed
    const Ref<ZQPersonalInfoBusiness> infoBusiness = make<ZQPersonalInfoBusiness>();
};
