/*
 * Checks the content with the server's own loader: untranslated languages are merely listed and
 * still exit with 0, while a ContentException prints its message and exits with 1.
 */
#:project ../src/server/Kestro.Server.csproj
#:property PublishAot=false
using Kestro.Server.Content;

string root = Path.GetFullPath(Path.Combine(AppContext.GetData("EntryPointFileDirectoryPath") as string ?? ".", ".."));
try
{
    var content = GameContent.Load(Path.Combine(root, "content"), Path.Combine(root, "assets"));
    foreach (string language in content.Untranslated) Console.WriteLine(language);
    Console.WriteLine("No mistakes.");
    return 0;
}
catch (ContentException e)
{
    Console.WriteLine(e.Message);
    return 1;
}
