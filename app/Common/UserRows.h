#pragma once

#include "app/Common/UserInfo.h"

// The users of this device, as the database and the keychain know them. Null stands for none.
namespace UserRows {
// Whether the application has made a secret of the keychain up for itself: the device's number, and what its
// guest signs in with. It opens nobody's account.
bool isMadeUp(const QString& account, const QString& service);

Ref<UserInfo> newestAccount(); // who signed in last
Ref<UserInfo> guest();
Ref<UserInfo> rowOf(const UserInfo& user);
void forgetToken(const UserInfo& user); // the row itself stays

Ref<ZQPersonalInfoModel> personalInfo(const QString& userPubId);
Ref<Address> address();
void forgetAddress();
}
