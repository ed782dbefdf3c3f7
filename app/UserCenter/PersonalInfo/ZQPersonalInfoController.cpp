#include "app/UserCenter/PersonalInfo/ZQPersonalInfoController.h"

#include "app/Common/Owner.h"
#include "app/Common/UserInfo.h"
#include "app/Shared/Pictures/ImagePicker/ImagePicker.h"
#include "app/ZQ50UI/Input/TextPicker.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQPersonalInfoController)

namespace {
QString ownIntroduction() {
    const auto info = UserInfo::sharedInstance().personalInfo;
    return info ? info->introduct : QString();
}

Signal<QString> askForProfileText(TextPicker::Type type, const QString& name, const QString& text, int most) {
    return TextPicker::presentWithType(type, {{"title", "修改" + name},
                                              {"text", text},
                                              {"draft", Owner::key("profileDraft " + name)},
                                              {"cancel", "取消"},
                                              {"confirm", "保存"},
                                              {"returnConfirms", true},
                                              {"minimum", 1},
                                              {"prompt_minimum", name + "不能为空"},
                                              {"maximum", most},
                                              {"promp_maximum", QString("最多%1个字").arg(most)}});
}
}

void ZQPersonalInfoController::buildUI() {
    ZQViewController::buildUI();
    showUser();
    UserInfo::getPersonalInfoWithPubId(UserInfo::sharedInstance().userPubId).then(this, [this](Nothing) {
        showUser();
    });
}

void ZQPersonalInfoController::showUser() {
    const UserInfo& user = UserInfo::sharedInstance();
    avatarView->setImageWithURL(user.personalInfo ? user.personalInfo->custImg : user.headportrait,
                                UIImage::imageNamed("ZQ_USER_DEFAULT"));
    nickNameLabel->setText(user.nickName);
    introductionLabel->setText(ownIntroduction().isEmpty() ? "介绍一下自己吧" : ownIntroduction());
}

void ZQPersonalInfoController::changeAvatar() {
    ImagePicker::presentInController(*this, {}, "avatar").subscribe(this, [this](const QString& address) {
        send("custImg", address);
    });
}

void ZQPersonalInfoController::changeNickName() {
    const QString shown = unsent.value("nickName", UserInfo::sharedInstance().nickName);
    askForProfileText(TextPicker::Name, "昵称", shown, 12).subscribe(this, [this](const QString& name) {
        send("nickName", name);
    });
}

void ZQPersonalInfoController::changeIntroduction() {
    askForProfileText(TextPicker::Introduction, "简介", unsent.value("introduct", ownIntroduction()), 50)
        .subscribe(this, [this](const QString& text) { send("introduct", text); });
}

void ZQPersonalInfoController::send(const QString& field, const QString& value) {
    unsent[field] = value;
    const auto change = showLoadingWhile(this, infoBusiness->change(field, value));
    keepWhile(this, change).then(this, [=, this](Nothing) {
        unsent.remove(field);
        showUser();
        ZQHUD::alertWithMessage("修改成功");
    });
}

#include "moc_ZQPersonalInfoController.cpp"
