#pragma once

#include "app/ZQ50API/CustAddress.h"
#include "app/ZQ50API/IMAccount.h"
#include "app/ZQ50API/PersonalInfo.h"
#include "app/ZQ50API/TouristLogin.h"

// Who uses the application: somebody with an account, or a guest whom the application signs in by itself.
// The shared record is the current user; the database has a row for everybody who signed in on this device,
// and the keychain their tokens and passwords. Used on the main thread.
//
// Announces TouristLoginFinish (with the error's "code" when it failed) and UserDidLogoutNotification.
class UserInfo : public Object {
    Q_OBJECT
    FIELD(QString, userId) // the account's name as it was typed; empty after a login through another platform
    FIELD(QString, token)  // empty: nobody is signed in
    FIELD(QString, unbindNum)
    FIELD(QString, uniqueKey)
    FIELD(QString, userPubId) // by which others know the user
    FIELD(QString, userName)
    FIELD(QString, phone)
    FIELD(QString, email)
    FIELD(QString, nickName)
    FIELD(QString, headportrait) // the avatar's address
    FIELD(QString, displayId)    // by which an account's row is found
    FIELD(QString, registerDate)
    FIELD(QString, vipType)
    FIELD(bool, isTourist)
    FIELD(qint64, loginDate) // in seconds since 1970
    FIELD(Ref<ZQPersonalInfoModel>, personalInfo)
    FIELD(Ref<Address>, address)
    FIELD(bool, isGotFromLocal)       // personalInfo is what we knew before: the server did not answer
    FIELD(qint64, loginType)          // 0: with a password; otherwise the platform whose account was used
    FIELD(QString, headImgDataString) // the avatar in Base64
    FIELD(QString, imAccount)         // at the instant-messaging service
    FIELD(QString, imPwd)
public:
    static UserInfo& sharedInstance();
    static bool isUserLogin(); // with an account
    static bool isUserTokenInvalid();
    static bool isMe(const QString& userPubId);

    // Takes up the user who signed in last, else a guest.
    static void userLogin();
    // Takes up the guest of this device, or signs a new one in.
    static void touristsLogin();
    // Signs the account out; a guest follows. The shelf is the device's, and stays. Does nothing for a guest.
    static void userLogout();

    // Asks the server for this device's guest account, without taking it up.
    static AsyncTask<Ref<ZQTouristLoginModel>> touristLogin();
    // The same for the guest account that early versions mixed up; answers its token.
    static AsyncTask<QString> vertualAccountFix_touristLogin();

    // Renews the shared user's personal information. On an error it holds what was stored for that id.
    static AsyncTask<> getPersonalInfoWithPubId(const QString& userPubId);
    static void updateUserHeadImageWithImageUrl(const QString& address);
    static AsyncTask<Ref<ZQIMAccountModel>> createIMAccountWithPubId(const QString& userPubId,
                                                                     const QString& token = {});

    // Null when the keychain can't be read: there may be a password in it.
    static QString getSecureTouristPwd();
    static QString randomPassword(); // eight digits

    static QString getTouristToken(); // empty texts when there is no guest
    static QString getTouristPubId();

    // Each replaces what was stored for the same user.
    static bool dbSaveUserinfo(UserInfo& user);
    static bool dbSavePersonalInfo(ZQPersonalInfoModel& info);
    static bool dbSaveAddress(Address& address); // there is one for the device

    static void updateUserData(); // moves the login of early versions into the database

    void initData(const UserInfo& row);           // all but personalInfo, address and isGotFromLocal
    void setAddress(const Ref<Address>& address); // and stores it; nothing changes nothing
    void getCustAddress();                        // the stored address, else the server's default one

private:
    void takePersonalInfo(const Ref<ZQPersonalInfoModel>& info);
    void takeStoredPersonalInfo(const QString& userPubId);
};

namespace ZQDatabaseManager {
bool createUserInfoTable();
bool createAddressTable();
bool createPersonalInfoTable();
}
