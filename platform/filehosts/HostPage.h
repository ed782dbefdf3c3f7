#pragma once

// The first page of the memory that the application shares with a program of this folder. Behind this head
// lies the question, and then its answer. A byte through the socket between the two says that the other one
// may read it; the one of a question may bring an open file along.
struct HostPage {
    // Whether the answer is still wanted. The library for PDF looks here by itself, and writes into the rest.
    alignas(8) struct {
        int isCancelled;
        int others[7];
    } work;
    int seconds; // of computing, after which the program is ended; 0: those of the question before go on

    static constexpr int call = 64; // where the question begins
    static constexpr int size = 4096;
    // Behind the page lies what is long: pictures, sounds and texts. They are written and read like any
    // file's: to map memory anew takes longer than to copy it. Only this much of it stays mapped in the
    // program, for a picture of 750 × 1334 to be drawn where the application reads it.
    static constexpr int room = 4 << 20;
    static constexpr int most = 256 << 20; // of all behind the page, for the largest pictures
};
static_assert(sizeof(HostPage) <= HostPage::call);
