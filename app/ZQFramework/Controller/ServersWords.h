#pragma once

#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Network/ZQAPI.h"

// A page's prompt says little of why the server has refused to fill it, so its own words are told beside the
// prompt. A failing network has none.
template <typename T>
AsyncTask<T> tellServersWords(const AsyncTask<T>& load) {
    load.continueWithError(nullptr, [](const AsyncTask<T>& failed) {
        if (const Error error = failed.error(); error.domain == ZQAPI::domain) tellFailure(error);
    });
    return load;
}
