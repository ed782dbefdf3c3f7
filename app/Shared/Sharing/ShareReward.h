#pragma once

#include "app/ZQ50API/ShareExperience.h"

class ShareInfo;

// The experience and the points that a share earns.
namespace ShareReward {
// Reports a share that was made, and says "分享成功！" with what it has earned, also when the report fails.
void claim(const ShareInfo& info, int channel);

QVariantList experienceInfos(const ShareInfo& info, int channel);
AsyncTask<Ref<ShareGiveExperienceRequest>> shareGiveExperience(quint64 moduleType, const QVariantList& infos);
QString shareExperience(const Ref<ShareGiveExperienceRequest>& answer); // empty for nothing
}
