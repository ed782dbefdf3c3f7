#pragma once

#include "platform/filehosts/HostPage.h"

#include <cstddef>

// The application's questions, for the program that answers them.
class Questions {
public:
    // The two descriptors are the first arguments of each program here. From now on it can use what is open
    // and nothing else: no file, no network, no other program. It has a gigabyte, and ends with the
    // application, also while it works.
    Questions(const char* socket, const char* memory);

    void receive();      // waits for the next one
    void answer() const; // what the page holds now
    int takeFile();      // that the last question has brought along, or -1
    HostPage& head() const { return *page; }
    template <typename Call>
    Call& call() const {
        static_assert(HostPage::call + sizeof(Call) <= HostPage::size);
        return *reinterpret_cast<Call*>(reinterpret_cast<char*>(page) + HostPage::call);
    }

    // What lies behind the page, in place, as far as HostPage::room.
    unsigned char* room() const { return reinterpret_cast<unsigned char*>(page) + HostPage::size; }
    // The same, copied; they tell how much of it they have moved.
    int write(const void* bytes, std::size_t size, std::size_t offset = 0) const;
    int read(void* bytes, std::size_t size) const;

private:
    const int socket, memory;
    HostPage* page;
    int file = -1;
};
