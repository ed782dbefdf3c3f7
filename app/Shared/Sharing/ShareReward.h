#pragma once

#include "app/Shared/Sharing/ShareChannel.h"
#include "app/ZQ50API/ShareExperience.h"
#include "app/ZQFramework/Route/ContentKind.h"

class ShareInfo;

// The experience and the points that a share earns.
namespace ShareReward {
// Reports a share that was made, and says "分享成功！" with what it has earned, also when the report fails.
void claim(const ShareInfo& info, ShareChannel channel);

QVariantList experienceInfos(const ShareInfo& info, ShareChannel channel);
AsyncTask<Ref<ShareGiveExperienceRequest>> shareGiveExperience(ContentKind moduleType,
                                                               const QVariantList& infos);
QString shareExperience(const Ref<ShareGiveExperienceRequest>& answer); // empty for nothing
}
