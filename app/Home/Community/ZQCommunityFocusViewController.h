/*
 * Declares a feed page that makes its own business object and keeps the same one for life, so
 * loading and the login and logout handlers work on one list.
 */
#pragma once

#include "app/Home/Community/ZQCommunityFocusBusiness.h"
#include "app/Home/Feed/FeedController.h"

// sb://Home/ZQCommunityFocusViewController: the community's followed feed, which needs an account.
class ZQCommunityFocusViewController : public FeedController {
    Q_OBJECT
public:
    void buildData() override;
    void buildUI() override;
    void loadData(const QVariant& cursor) override;
    ZQPromptMetadata promptMetadataForError(int code) override;

private:
    const Ref<ZQCommunityFocusBusiness> focusBusiness = make<ZQCommunityFocusBusiness>();
};
