#pragma once

#include "app/Common/UserInfo.h"

// The users of this device, as the database and the keychain know them. Null stands for none.
namespace UserRows {
Ref<UserInfo> newestAccount(); // who signed in last
Ref<UserInfo> guest();
Ref<UserInfo> rowOf(const UserInfo& user);
void forgetToken(const UserInfo& user); // the row itself stays

Ref<ZQPersonalInfoModel> personalInfo(const QString& userPubId);
Ref<Address> address();
void forgetAddress();
}
