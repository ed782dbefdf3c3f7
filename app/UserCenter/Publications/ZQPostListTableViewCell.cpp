/*
 * Shows a listed post with its headline, bar name and small pictures on top of the shared cell's
 * texts.
 */
#include "app/UserCenter/Publications/ZQPostListTableViewCell.h"

#include "app/ZQ50API/People/PostList.h"
#include "platform/core/Classes.h"

REGISTER_CLASS(ZQPostListTableViewCell)

void ZQPostListTableViewCell::setModel(const QVariant& model) {
    const auto post = refIn<PostListModel>(model);
    if (!post) return;
    ListedItemCell::setModel(model);
    showTexts(post->title, post->content);
    // A template layout cell gets its texts and nothing more; the views below stay untouched.
    if (isTemplateLayoutCell) return;
    headlineView->showDeed({post->selfType, post->headPhoto}, "发布了", "一篇贴子", post->createDateLong);
    barNameButton->setTitle(post->barName);
    showSmallPictures(post->imgList);
}

#include "moc_ZQPostListTableViewCell.cpp"
