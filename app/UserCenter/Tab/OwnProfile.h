#pragma once

#include "app/ZQFramework/Category/UnknownNumber.h"
#include "platform/ui/UIImage.h"

class ZQPersonalInfoModel;
class ZQPersonalInfoRequest;

// What the header of the user's tab says.
struct OwnProfile {
    explicit OwnProfile(const ZQPersonalInfoModel* info = nullptr); // a guest has a name also without one

    UIImage ownerLevelImage() const; // none for who keeps no bar

    QString name;
    QString honor;
    QString level = unknownNumber;
    int ownerLevel = 0;
    QString goldBells = unknownNumber;
    QString silverBells = unknownNumber;
    bool ownsChannel = false;
};

// The mark on the avatar: a reward waits for who tells more of themselves.
namespace PrizeMark {
bool isDue(const ZQPersonalInfoRequest& offers);
void openPersonalInfo(); // which takes it away for good; nothing for a guest
}
