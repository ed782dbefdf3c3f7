#pragma once

#include "app/ZQFramework/Controller/PassingMessage.h"
#include "app/ZQFramework/Network/ZQAPI.h"

// Whether the prompt for a failure says why the server has refused. For some codes all pages say the same
// instead.
bool isPromptInServersWords(const Error& error);

// For a page that says the same as others: the server's words are told beside its prompt. A failing network
// has none.
template <typename T>
AsyncTask<T> tellServersWords(const AsyncTask<T>& load) {
    load.continueWithError(nullptr, [](const AsyncTask<T>& failed) {
        if (const Error error = failed.takeError();
            error.domain == ZQAPI::domain && !isPromptInServersWords(error))
            tellFailure(error);
    });
    return load;
}
