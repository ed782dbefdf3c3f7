#pragma once

class ZQKernel;

// Adopted by the page that shows an open book.
class ShowsBook {
public:
    virtual ~ShowsBook() = default;
    virtual ZQKernel* kernel() const = 0; // null for a file of no known kind
};
