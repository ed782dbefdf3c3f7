/*
 * Picks the class for each vote option read from JSON: one with a picture's address becomes an
 * ImageVoteOptionModel, and one whose imageUrl is empty or absent a BaseVoteOptionModel.
 */
#include "app/ZQ50API/Post/VotePostModel.h"

ModelClass VotePostModel::modelClassForElementDictionary(const QVariantMap& option) const {
    return option["imageUrl"].toString().isEmpty() ? modelClass<BaseVoteOptionModel>()
                                                   : modelClass<ImageVoteOptionModel>();
}

#include "moc_VotePostModel.cpp"
