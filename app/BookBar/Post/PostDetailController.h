/*
 * Adds a bridge to the header's web view and first-page comments to the embedded post page.
 */
#pragma once

#include "app/Shared/Posts/BasePostController.h"
#include "platform/ui/web/JavaScriptBridge.h"

// xib://PostDetailController: an ordinary post, as PostContentController embeds it.
class PostDetailController : public BasePostController {
    Q_OBJECT
public:
    void buildUI() override;
    void loadData(const QVariant& cursor) override;

private:
    void loadCommentAfterGetPostInfoIfNeeded() override { loadComments({}); }
    void toProduct(const QVariantMap& book);

    // Kept as a member so that it outlives buildUI.
    Ref<JavaScriptBridge> bridge;
};
