#pragma once

#include <utility>

// Gives a variable another value for as long as it lives.
template <class Value>
class Meanwhile
{
public:
    Meanwhile(Value& variable, Value value) : Variable(variable), Before(std::exchange(variable, std::move(value))) {}
    ~Meanwhile() { Variable = std::move(Before); }
    Meanwhile(const Meanwhile&) = delete;
    Meanwhile& operator=(const Meanwhile&) = delete;

private:
    Value& Variable;
    Value Before;
};
