/*
 * Passes the calls for plain text books straight on to the application's book cache. The shared
 * object is made at its first use, once even when threads arrive together.
 */
#include "engine/entry/CTxtInterface.h"

#include "engine/entry/Application.h"
#include "engine/entry/BookCache.h"

namespace engine {

CTxtInterface& CTxtInterface::getInstance() {
    static CTxtInterface instance;
    return instance;
}

int CTxtInterface::loadDocument(const CEBookParams& params) {
    return Application::getInstance().getBookCache()->loadTxtDocument(params);
}

int CTxtInterface::getOutlines(const CEBookParams& params, std::vector<CChapter>& chapters) {
    return Application::getInstance().getBookCache()->getTxtOutlines(params, chapters);
}

}
