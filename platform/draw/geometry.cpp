/*
 * Multiplies and divides in 64 bits; half the divisor, added away from zero, does the rounding: 5
 * * 1 / 2 gives 3.
 */
#include "platform/draw/geometry.h"

int MulDiv(int a, int b, int c)
{
    if (c == 0)
        return -1;
    int64_t product = int64_t(a) * b;
    int64_t half = (c < 0 ? -int64_t(c) : int64_t(c)) / 2;
    int64_t result = (product < 0 ? product - half : product + half) / c;
    return result > INT32_MAX || result < INT32_MIN ? -1 : int(result);
}
