#pragma once

// The list from which a post was opened.
class PostDetailControllerDelegate {
public:
    virtual ~PostDetailControllerDelegate() = default;
    virtual void refreshPostList() = 0;
};
