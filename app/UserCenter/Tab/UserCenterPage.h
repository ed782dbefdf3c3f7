#pragma once

#include "app/UserCenter/PersonalInfo/ZQPersonalInfoBusiness.h"
#include "app/UserCenter/Tab/OwnProfile.h"
#include "app/ZQFramework/Controller/ZQTabBarController.h"
#include "platform/ui/UIActivityIndicatorView.h"

// What both forms of the user's tab share: they follow who is signed in, and show what is stored of that
// user until the server has told more.
class UserCenterPage : public ZQTabBarViewController {
    Q_OBJECT
public:
    void refreshPersonalInfo();
    Q_SLOT void setttingBtnClicked();
    Q_SLOT void openBigDataController();

    void buildData() override;
    void loadData(const QVariant&) override { refreshPersonalInfo(); }
    void viewWillAppear(bool animated) override;
    void viewDidAppear(bool animated) override;

protected:
    virtual void refreshPersonalInfoAfterLoginStatusChanged() = 0; // a guest's look or an account's
    virtual void showProfile(const OwnProfile& profile) = 0;
    virtual void showAvatar(const UIImage& image) = 0;
    virtual void showPrizeMark(bool isShown) = 0;

    Ref<UIButton> barButton(const QString& image, const QString& label, void (UserCenterPage::*action)());
    Ref<UIBarButtonItem> loadingIndicatorItem();

    const Ref<UIActivityIndicatorView> loadingIndicatorView = make<UIActivityIndicatorView>();

private:
    void showKnownAvatar();
    void downloadAvatar(const QString& address);

    const Ref<ZQPersonalInfoBusiness> personalInfoBusiness = make<ZQPersonalInfoBusiness>();
};
