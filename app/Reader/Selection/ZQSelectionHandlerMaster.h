#pragma once

// The one selection of text in the application. Text can't be selected yet.
class ZQSelectionHandlerMaster {
public:
    enum Status { None = 0, Selecting = 1 };

    static ZQSelectionHandlerMaster& shared() {
        static ZQSelectionHandlerMaster master;
        return master;
    }

    Status status = None;
};
