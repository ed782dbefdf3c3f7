#pragma once

#include "platform/core/AsyncTask.h"
#include "platform/core/network/HTTPRequest.h"

// Asks once more when the answer was lost on its way. For a part of a page, which stays away otherwise, while
// the page itself loads again. Not for what changes something:
//     askTwice([=] { return ZQAPI::get<BlockRequest>("block", {{"code", code}}); })
template <typename Ask>
auto askTwice(Ask ask) {
    const auto first = ask();
    return first.continueWith(nullptr, [ask](const auto& ended) {
        const Error error = ended.error();
        if (error.domain != URLError::domain || error.code != URLError::ConnectionLost) return ended;
        ended.takeError();
        return ask();
    });
}
