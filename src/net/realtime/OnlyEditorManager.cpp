#include "net/realtime/OnlyEditorManager.h"

namespace Ombrine::Editor {
REGISTER(OnlyEditorManager);
}
