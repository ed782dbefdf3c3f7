#pragma once

#include "app/ZQ50API/Comment/CommentActions.h"

// The record of what the user has just sent, so that it can be shown without loading the list anew.
Ref<CommentListItemModel> ownComment(const NewComment& sent, const QString& commentId);
