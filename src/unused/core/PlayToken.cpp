/*
 * Turns a token's text into a 64-bit number, parsing it anew at each conversion.
 */
#include "unused/core/PlayToken.h"

#include "core/io/SecureKey.h"
#include "core/text/Global.h"

PlayToken::operator int64_t() const
{
    int64_t number = 0;
    Ombrine::Global::TryParseLong(playToken, number);
    return number;
}
