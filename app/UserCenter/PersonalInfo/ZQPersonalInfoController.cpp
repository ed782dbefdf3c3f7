/*
 * Shows the current user's avatar, nickname and introduction and lets them be changed. The display
 * is drawn from the shared UserInfo: at once, again after a fetch, and again after a successful
 * change. A text goes from the pop-up through a draft to send, a picture goes from the picker
 * straight there. send shows the waiting state and reports success.
 */
#include "app/UserCenter/PersonalInfo/ZQPersonalInfoController.h"

#include "app/Common/SignInFirst.h"
#include "app/Common/UserInfo.h"
#include "app/Services/Posting/FormDraft.h"
#include "app/Shared/Pictures/ImagePicker/ImagePicker.h"
#include "app/ZQ50UI/Widgets/Waiting.h"
#include "app/ZQ50UI/Widgets/ZQHUD.h"
#include "app/ZQFramework/Business/Sending.h"
#include "app/ZQFramework/Notifications.h"
#include "platform/core/Classes.h"
#include "platform/core/NotificationCenter.h"

REGISTER_CLASS(ZQPersonalInfoController)

namespace {
QString ownIntroduction() {
    // There may be no profile yet. The empty string then makes showUser put the invitation in its
    // place.
    const auto info = UserInfo::sharedInstance().personalInfo;
    return info ? info->introduct : QString();
}
}

void ZQPersonalInfoController::buildUI() {
    ZQViewController::buildUI();
    // Each of these can change whose data the shared UserInfo holds, so the page must not go on
    // showing the earlier user.
    for (const QString& change : {UserDidLoginNotification, UserDidLogoutNotification, TouristLoginFinish})
        NotificationCenter::shared().addObserver(this, change, [this](const Notification&) { loadUser(); });
    loadUser();
}

void ZQPersonalInfoController::loadUser() {
    // What is stored appears at once and is drawn again when the fetch succeeds; a failed fetch
    // leaves this first display standing.
    showUser();
    UserInfo::getPersonalInfoWithPubId(UserInfo::sharedInstance().userPubId).then(this, [this](Nothing) {
        showUser();
    });
}

void ZQPersonalInfoController::showUser() {
    const UserInfo& user = UserInfo::sharedInstance();
    // A loaded profile decides the picture even when its address is empty; headportrait serves
    // only without a profile.
    avatarView->setImageWithURL(user.personalInfo ? user.personalInfo->custImg : user.headportrait,
                                UIImage::imageNamed("ZQ_USER_DEFAULT"));
    nickNameLabel->setText(user.nickName);
    introductionLabel->setText(ownIntroduction().isEmpty() ? "介绍一下自己吧" : ownIntroduction());
}

void ZQPersonalInfoController::changeAvatar() {
    if (!isSignedInOrLogIn()) return;
    ImagePicker::presentInController(*this, {}, "avatar").subscribe(this, [this](const QString& address) {
        send("custImg", address);
    });
}

void ZQPersonalInfoController::changeNickName() {
    change(TextPicker::Name, "nickName", "昵称", UserInfo::sharedInstance().nickName, 12);
}

void ZQPersonalInfoController::changeIntroduction() {
    change(TextPicker::Introduction, "introduct", "简介", ownIntroduction(), 50);
}

// Asks for a new text and sends it. The draft is looked up by the shown name, so nickname and
// introduction have one each. The limits run from 1 to most: 12 for the nickname, 50 for the
// introduction.
void ZQPersonalInfoController::change(TextPicker::Type type, const QString& field, const QString& name,
                                      const QString& text, int most) {
    if (!isSignedInOrLogIn()) return; // its user has left
    const Ref<Draft> draft = Draft::of("profileDraft " + name);
    sent.remove(field); // it is the pop-up's again, which gives it up when it is cancelled
    TextPicker::presentWithType(type,
                                {{"title", "修改" + name},
                                 {"text", text},
                                 {"cancel", "取消"},
                                 {"confirm", "保存"},
                                 {"returnConfirms", true},
                                 {"minimum", 1},
                                 {"prompt_minimum", name + "不能为空"},
                                 {"maximum", most},
                                 {"promp_maximum", QString("最多%1个字").arg(most)}},
                                [draft](UITextView& input) { keepEdit(draft, input); })
        .subscribe(this, [=, this](const QString& written) {
            // Stored before the sending starts, so that the draft has a holder besides the
            // pop-up's closures, however the sending ends.
            sent[field] = draft;
            // The draft gets the task from send and can so follow how the sending ends. The
            // closure borrows its values and has to run within this call.
            draft->send([&] { return send(field, written); });
        });
}

// Returns the sending itself and not the continuation that updates the page, so a caller learns
// the server's outcome.
AsyncTask<> ZQPersonalInfoController::send(const QString& field, const QString& value) {
    const AsyncTask<> sending = showLoadingWhile(this, infoBusiness->change(field, value));
    keepWhile(this, sending).then(this, [this](Nothing) {
        showUser();
        ZQHUD::alertWithMessage("修改成功");
    });
    return sending;
}

#include "moc_ZQPersonalInfoController.cpp"
