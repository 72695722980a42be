using System.Reflection;
using Kestro.Tests;
using Xunit;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestFramework(typeof(SideBySide))]

namespace Kestro.Tests;

/// <summary>
/// All tests run side by side, also those of one class. By xunit's own rule these wait for each other, and then a long class keeps one processor busy while the
/// others rest.
/// </summary>
public sealed class SideBySide : XunitTestFramework
{
    protected override ITestFrameworkDiscoverer CreateDiscoverer(Assembly assembly) => new Discoverer(new XunitTestAssembly(assembly));

    /// <summary>Makes each test a collection of its own.</summary>
    sealed class Discoverer(IXunitTestAssembly assembly) : XunitTestFrameworkDiscoverer(assembly)
    {
        protected override ValueTask<bool> FindTestsForMethod(IXunitTestMethod method, ITestFrameworkDiscoveryOptions options, Func<ITestCase, ValueTask<bool>> found)
        {
            var alone = new XunitTestCollection(TestAssembly, null, disableParallelization: false, $"{method.TestClass.TestClassName}.{method.MethodName}");
            return base.FindTestsForMethod(new XunitTestMethod(new XunitTestClass(method.TestClass.Class, alone), method.Method, method.TestMethodArguments), options, found);
        }
    }
}
