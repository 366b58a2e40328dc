#pragma once

// Two steps of a conversion, through a record of the version between them.
template <typename Old, typename Between, typename New>
void Chain(const Old& old, void (*first)(const Old&, Between&), void (*second)(const Between&, New&), New& made)
{
    Between between;
    first(old, between);
    second(between, made);
}
